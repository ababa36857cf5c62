#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Vec.h"
#include "motion/Keys.h"

namespace engine {

struct Sprite;
struct TemplateNode;

// What a skeleton file says (content/kip/format.md describes it): bones that carry pictures, and how each
// animation moves them. Shared by all who play it.
struct SkeletonData {
  struct Bone {
    std::string name;
    int parent = -1;  // always further up in the list
    Vec2 at, scale{1, 1};
    float turn = 0;
  };
  struct Slot {
    std::string name;
    int bone = 0;
    std::string picture;
    Color color;
    bool additive = false;
  };
  struct Picture {  // or a clipping shape, when it has points
    std::string name;
    std::string file;  // what the game's pictures know it by
    const Sprite* sprite = nullptr;
    Vec2 at, scale{1, 1};
    float turn = 0;
    std::vector<Vec2> points;
    int until = -1;  // the last slot that a clipping shape clips
  };
  struct Skin {
    std::string name;
    std::vector<Picture> pictures;
  };

  enum class Property { Turn, Move, Scale, Color, Picture, Order };
  struct Track {
    Property property;
    int target = 0;  // a bone or a slot
    Keys keys;
    std::vector<std::vector<std::pair<int, int>>>
        orders;  // for each key of an order: slot a is drawn just above b
  };
  struct Animation {
    std::string name;
    float length = 0;
    std::vector<Track> tracks;
  };

  std::string name;
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<Skin> skins;
  std::vector<Animation> animations;

  const Animation* FindAnimation(std::string_view name) const;
  const Skin* FindSkin(std::string_view name) const;
  int FindBone(std::string_view name) const;  // -1: none

  // By address, read once. Null and one line in the log when there is none.
  static std::shared_ptr<const SkeletonData> Find(std::string_view address);
  static bool IsRead(std::string_view address);
  // The two steps of Find. The first may be done beside the game.
  static std::shared_ptr<SkeletonData> Read(const TemplateNode& file);
  static void Keep(std::string_view address, std::shared_ptr<SkeletonData> data);
  static void Reset();
};

}  // namespace engine

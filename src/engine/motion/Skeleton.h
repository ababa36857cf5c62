#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "canvas/Graphic.h"
#include "motion/SkeletonData.h"

namespace engine {

// A figure of bones and pictures that plays animations, one at a time: Kip, a thunderbolt, a swinging hammer.
// Its origin is its object's pivot. When its object appears, its first animation begins anew.
class Skeleton : public Graphic {
 public:
  // One playing of an animation. Whoever holds it may change its course; once another animation has taken its
  // place, that changes nothing any more.
  struct Entry {
    const SkeletonData::Animation* animation = nullptr;
    bool loops = false;
    float time = 0;
    float start = 0, end = 0;  // the part that is played
    float speed = 1;           // below 0: backwards
    // A loop completes with every round; being replaced is no completion.
    std::function<void()> onStart, onComplete;
  };

  std::string skeleton;   // address of its file
  std::string animation;  // the first one
  bool loops = true;
  std::string skin = "default";
  float speed = 1;
  bool flipped = false;
  Fields(skeleton, animation, loops, skin, speed, flipped, color)

  // From its beginning, also when it is playing already. An unknown name costs a line in the log and keeps
  // the pose.
  std::shared_ptr<Entry> Play(std::string_view name, bool loop);
  std::shared_ptr<Entry> PlayNext(std::string_view name, bool loop);  // when the current one completes
  void StopAnimation();                                               // the pose stays
  const Entry* Playing() const { return _entry.get(); }
  bool Has(std::string_view name) const { return _data && _data->FindAnimation(name); }
  void WearSkin(std::string_view name);
  const SkeletonData* Data() const { return _data.get(); }

  std::function<void(const std::string&animation)> onStart, onComplete;

  // Draws a bone away from where it rests, against its animation; `share` 1 leaves that nothing to say.
  void Hold(std::string_view bone, Vec2 away, float share);
  // Where a bone is now, in the object's own space.
  Transform BonePlace(std::string_view name);
  // The first shape that clips in the slots' order, in the object's own space; empty when there is none.
  std::vector<Vec2> ClippingShape();

  void Created() override;
  void Shown() override;
  void Animate(float seconds) override;
  void Draw(Painter& painter, const Transform& at, float alpha) override;

 private:
  struct SlotPose {
    std::string_view picture;
    Color color;
  };
  struct Found {
    std::string_view name;
    const SkeletonData::Picture* picture = nullptr;
  };
  std::shared_ptr<Entry> MakeEntry(std::string_view name, bool loop) const;
  void Begin(std::shared_ptr<Entry> entry);
  void Pose();
  void Apply(const SkeletonData::Track& track, float time);
  const SkeletonData::Picture* FindPicture(std::string_view name) const;
  const SkeletonData::Picture* PictureOf(size_t slot);
  static float ShownTime(const Entry& entry);

  std::shared_ptr<const SkeletonData> _data;
  std::shared_ptr<Entry> _entry, _next;
  bool _posed = false;
  std::vector<SkeletonData::Bone> _bones;  // this frame's, still each in its parent
  std::vector<Transform> _places;
  std::vector<SlotPose> _slots;
  std::vector<Found> _found;
  std::vector<int> _order;
  struct Held {
    Vec2 away;
    float share = 0;
  };
  std::map<size_t, Held> _held;  // by bone
};

// Keeps its object on a bone of a skeleton, turned with it when it `turns`.
class BoneFollower : public Component {
 public:
  Ref<Skeleton> skeleton;
  std::string bone;
  bool turns = true;
  Fields(skeleton, bone, turns)
  void AfterFrame() override;
};

}  // namespace engine

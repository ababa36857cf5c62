#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"
#include "base/Random.h"
#include "base/Vec.h"
#include "depth/Solids.h"
#include "scene/Component.h"

namespace game {

// What is left of blocks that burst: shards that fly towards the player, come to rest on an unseen shelf in
// front of their row, and fall out of the picture when it gives way.
class GlassShards : public engine::Component {
 public:
  int perCell = 6;
  float shelfSeconds = 1.5f;
  Fields(perCell, shelfSeconds)

  void Burst(engine::Box block, engine::Color color);
  size_t Count() const { return _shards.size(); }

  void EachFrame(double seconds) override;
  void Hidden() override { _shards.clear(); }
  void Draw(engine::Painter& painter, const engine::Transform& at, float alpha) override;

 private:
  struct Shard {
    engine::Vec3 at, speed, axis;
    float angle, spin, size;
    engine::Color color;
    float shelf;      // the height on which it comes to rest
    float left;       // seconds
    float shelfLeft;  // seconds until that gives way
  };
  void Move(Shard& shard, float seconds) const;

  engine::Random _dice{1};  // of its own: it must never change how a round goes
  std::vector<Shard> _shards;
};

}  // namespace game

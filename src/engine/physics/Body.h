#pragma once
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "base/Ref.h"
#include "base/Vec.h"
#include "scene/Component.h"

class b2Body;

namespace engine {

class Space;

// Something solid in the Space above it: a block, a wall, a lever, somebody who stands on it. It is as large
// as its object, or consists of the parts below it that are `Solid`.
class Body : public Component {
 public:
  enum class Kind {
    Follows,  // is where its object is; others give way
    Turns,    // hangs on a hinge at its object's pivot and is turned by what pushes it, and by its weight
    Falls     // lies on what is below it and never turns; whoever makes it walk sets its object's x
  };
  Kind kind = Kind::Follows;
  bool isFrozen = false;           // stands still and can be moved only by hand, like one that follows
  float least = 0, most = 85;      // degrees, where a hinge stops
  float fastest = 200;             // degrees a second: a block may appear inside a lever
  std::vector<Ref<Body>> ignored;  // pass through it, and it through them
  Fields(kind, isFrozen, least, most, fastest, ignored)

  // Joins the space above it. That happens by itself when its object appears there; one that was moved there
  // has to be told.
  void Enter();
  bool Ignores(const Body& other) const;

  void Shown() override { Enter(); }
  void Hidden() override { Leave(); }

 private:
  friend class Space;
  struct State {  // as the physics see it
    Vec2 at;
    float turn = 0;
  };
  bool MovesByItself() const { return kind != Kind::Follows && !isFrozen; }
  void Leave();
  void Build(const Transform& place);
  void AddShapes(float scale);
  void ReadObject(const Transform& place, int steps);
  void Follow(const State& to, int steps);
  void BeginStep();
  void EndStep();
  void WriteObject(const Transform& above, float share);
  State Now() const;

  Ref<Space> _space;
  b2Body *_body = nullptr, *_post = nullptr;  // of a hinge: what it hangs on
  State _before, _now;                        // the last two steps; the player sees a place between them
  Vec2 _size;                                 // for which its shape was made
  Vec2 _shown;                                // where its object was left
  bool _wasFrozen = false;
};

// A part of a body that others feel.
class Solid : public Component {
 public:
  bool round = false;  // a ball
  Fields(round)
};

std::span<const std::string_view> NamesOf(Body::Kind);

}  // namespace engine

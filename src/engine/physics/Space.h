#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "base/Fields.h"
#include "base/Vec.h"
#include "scene/Component.h"

class b2World;

namespace engine {

class Body;

// Where bodies push each other. It sits on a canvas and measures everything from there.
//
// Its time goes in even steps, however long a frame is, so that the same slides end the same way on every
// machine. Late in each frame, when all objects have moved, it looks where they are, lets the steps pass, and
// puts what moves by itself to its new place.
class Space : public Component {
 public:
  static constexpr double step = 0.02;  // seconds

  float unit = 192;    // of its canvas, to a metre: so the screen is ten metres high
  float gravity = 10;  // metres per second, each second
  Fields(unit, gravity)

  struct Hit {
    Vec2 at, normal;  // of the surface, one long
    const Body* body;
  };
  // What a ray meets first, as seen from the space's object; none within `length` metres.
  std::optional<Hit> Cast(Vec2 from, Vec2 direction, float length = 1000) const;

  Space();
  ~Space() override;
  void Created() override;
  void AfterFrame() override;

 private:
  friend class Body;
  class Filter;

  std::unique_ptr<Filter> _filter;
  std::unique_ptr<b2World> _world;
  std::vector<Body*> _bodies;  // in the order in which they came
  double _owed = 0;            // seconds of frames that no step has used yet
};

}  // namespace engine

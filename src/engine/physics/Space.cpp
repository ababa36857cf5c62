/*
 * Runs the physics of a canvas in fixed steps. AfterFrame adds the frame's time to _owed and takes
 * whole steps out of it; the bodies read their objects, the world steps, and what moves by itself
 * is written back. Cast sends a ray through the same world.
 */
#include "physics/Space.h"

#include <box2d/box2d.h>

#include "base/Clock.h"
#include "physics/Body.h"
#include "scene/Object.h"

namespace engine {

namespace {

const Body& BodyOf(b2Fixture& fixture) {
  return *reinterpret_cast<const Body*>(fixture.GetBody()->GetUserData().pointer);
}
bool HasBody(b2Fixture& fixture) { return fixture.GetBody()->GetUserData().pointer != 0; }

struct Nearest : b2RayCastCallback {
  std::optional<Space::Hit> hit;

  float ReportFixture(b2Fixture* fixture, const b2Vec2& at, const b2Vec2& normal, float share) override {
    // With -1 Box2D passes over a fixture; returning `share` cuts the ray off at this hit, so that
    // a later call can only bring a nearer one.
    if (!HasBody(*fixture)) return -1;
    hit = Space::Hit{{at.x, at.y}, {normal.x, normal.y}, &BodyOf(*fixture)};
    return share;
  }
};

}  // namespace

class Space::Filter : public b2ContactFilter {
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
    return !HasBody(*a) || !HasBody(*b) ||
           !(BodyOf(*a).Ignores(BodyOf(*b)) || BodyOf(*b).Ignores(BodyOf(*a)));
  }
};

Space::Space() = default;
Space::~Space() = default;

void Space::Created() {
  // The world keeps only a pointer to the filter, which is therefore declared before it and
  // outlives it.
  _filter = std::make_unique<Filter>();
  _world = std::make_unique<b2World>(b2Vec2(0, -gravity));
  _world->SetContactFilter(_filter.get());
}

void Space::AfterFrame() {
  constexpr int turnRounds = 8, placeRounds = 3;
  Transform screen = Owner().ToScreen();
  if (!screen.CanInvert()) return;
  Transform here = screen.Inverse();
  _owed += Clock::Step();
  // With 0.05 s owed two steps run and 0.01 s stays, so `share` below is 0.5.
  int steps = static_cast<int>(_owed / step + Clock::sameMoment);
  _owed -= steps * step;

  // Most have the same parent as the one before.
  const Object* parent = nullptr;
  Transform above;
  auto placeAbove = [&](const Body& body) {
    if (const Object* its = body.Owner().Parent(); its != parent) {
      parent = its;
      above = its ? here * its->ToScreen() : here;
    }
    return above;
  };
  for (Body* body : _bodies) body->ReadObject(placeAbove(*body) * body->Owner().ToParent(), steps);
  for (int i = 0; i < steps; ++i) {
    for (Body* body : _bodies) body->BeginStep();
    _world->Step(static_cast<float>(step), turnRounds, placeRounds);
    for (Body* body : _bodies) body->EndStep();
  }
  auto share = static_cast<float>(_owed / step);
  for (Body* body : _bodies)
    if (body->MovesByItself()) body->WriteObject(placeAbove(*body), share);
}

std::optional<Space::Hit> Space::Cast(Vec2 from, Vec2 direction, float length) const {
  float way = direction.Length();
  if (!_world || way <= 0) return {};
  // `from` is in canvas units but `length` in metres: at unit 192, a ray from x = 192 along (2, 0)
  // for 3 m goes from 1 to 4.
  Vec2 begin = from / unit, end = begin + direction * (length / way);
  Nearest nearest;
  _world->RayCast(&nearest, {begin.x, begin.y}, {end.x, end.y});
  if (nearest.hit) nearest.hit->at = nearest.hit->at * unit;
  return nearest.hit;
}

}  // namespace engine

/*
 * Joins an object of the scene to a Box2D body in the nearest space above it. Enter builds the
 * body and lists it with the space, and Leave takes both back. In a frame the space first has
 * ReadObject bring outside moves in, then runs BeginStep and EndStep around each physics step, and
 * last lets WriteObject place what moves by itself. Inside, positions are metres, canvas lengths
 * divided by the space's unit, and angles are radians.
 */
#include "physics/Body.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "physics/Space.h"
#include "scene/Object.h"

namespace engine {

namespace {

constexpr float degree = 0.017453292519943295f;

b2Vec2 To(Vec2 point) { return {point.x, point.y}; }
Vec2 From(b2Vec2 point) { return {point.x, point.y}; }

float TurnOf(const Transform& place) { return std::atan2(place.b, place.a); }
float ScaleOf(const Transform& place) { return std::hypot(place.a, place.b); }

}  // namespace

// ReadField takes the index of a name as the value, so these stand in the order of Body::Kind.
std::span<const std::string_view> NamesOf(Body::Kind) {
  static constexpr std::string_view names[] = {"follows", "turns", "falls"};
  return names;
}

bool Body::Ignores(const Body& other) const {
  return std::ranges::any_of(ignored, [&](const Ref<Body>& body) { return body == &other; });
}

void Body::Enter() {
  if (_body) return;
  _space = Owner().GetAbove<Space>();
  // Object::Tell runs Created for its whole list before anyone in it is shown, so a space that
  // appears together with its bodies has its world by now.
  if (!_space || !_space->_world) return;
  Build(_space->Owner().ToScreen().Inverse() * Owner().ToScreen());
  _space->_bodies.push_back(this);
}

// The space may have gone first, and with it everything in it.
void Body::Leave() {
  if (_space && _body) {
    std::erase(_space->_bodies, this);
    _space->_world->DestroyBody(_body);
    if (_post) _space->_world->DestroyBody(_post);
  }
  _body = _post = nullptr;
}

void Body::Build(const Transform& place) {
  b2World& world = *_space->_world;
  b2BodyDef def;
  def.type = MovesByItself() ? b2_dynamicBody : b2_kinematicBody;
  def.position = To(Vec2{place.dx, place.dy} / _space->unit);
  def.angle = TurnOf(place);
  def.fixedRotation = kind == Kind::Falls;
  def.allowSleep = kind == Kind::Follows;
  def.userData.pointer = reinterpret_cast<uintptr_t>(this);
  _body = world.CreateBody(&def);
  AddShapes(ScaleOf(place) / _space->unit);
  _wasFrozen = isFrozen;
  _before = _now = Now();
  _shown = Owner().Position();
  if (kind != Kind::Turns) return;

  b2BodyDef post;
  post.position = def.position;
  _post = world.CreateBody(&post);
  b2RevoluteJointDef hinge;
  hinge.bodyA = _post;
  hinge.bodyB = _body;
  // The post keeps angle 0 and the joint's reference angle is 0 too, so the limits are angles in
  // the space, the same that EndStep clamps to.
  hinge.lowerAngle = least * degree;
  hinge.upperAngle = most * degree;
  hinge.enableLimit = true;
  world.CreateJoint(&hinge);
}

void Body::AddShapes(float scale) {
  _size = Owner().Size();
  b2FixtureDef def;
  def.density = 1;
  def.friction = 0;  // everything is wet here
  auto add = [&](const Transform& place, Box box, bool isRound) {
    b2CircleShape ball;
    b2PolygonShape quad;
    if (isRound) {
      ball.m_p = To(place * box.Center() * scale);
      ball.m_radius = std::min(box.size.x, box.size.y) / 2 * ScaleOf(place) * scale;
      def.shape = &ball;
    } else {
      Vec2 low = box.min, high = box.Max();
      b2Vec2 corners[] = {To(place * low * scale), To(place * Vec2{high.x, low.y} * scale),
                          To(place * high * scale), To(place * Vec2{low.x, high.y} * scale)};
      quad.Set(corners, 4);
      def.shape = &quad;
    }
    _body->CreateFixture(&def);
  };
  std::vector<Solid*> parts;
  Owner().CollectBelow(parts);
  Transform here = parts.empty() ? Transform() : Owner().ToScreen().Inverse();
  for (Solid* part : parts) add(here * part->Owner().ToScreen(), part->Owner().Rect(), part->round);
  if (parts.empty()) add({}, Owner().Rect(), false);
}

Body::State Body::Now() const { return {From(_body->GetPosition()), _body->GetAngle()}; }

// Where its object is now, as far as that counts for it.
void Body::ReadObject(const Transform& place, int steps) {
  if (std::exchange(_wasFrozen, isFrozen) != isFrozen && kind != Kind::Follows) {
    _body->SetType(isFrozen ? b2_kinematicBody : b2_dynamicBody);
    // A kinematic body goes on at whatever speed it has, so one that freezes in mid-fall would
    // drift away.
    _body->SetLinearVelocity({0, 0});
    _body->SetAngularVelocity(0);
    _before = _now = Now();
  }
  State object{Vec2{place.dx, place.dy} / _space->unit, TurnOf(place)};
  if (!MovesByItself()) return Follow(object, steps);
  if (kind == Kind::Turns) {
    if (From(_post->GetPosition()) == object.at) return;
    _post->SetTransform(To(object.at), 0);
    _body->SetTransform(To(object.at), _body->GetAngle());
    return;
  }
  // Somebody has moved it: to the side it goes where it was put, and falls on from there.
  Vec2 moved = Owner().Position() - _shown;
  if (moved == Vec2()) return;
  // The object's height is a blend of two steps. Unless somebody changed it, the body keeps its
  // true height, so that walking doesn't disturb a fall.
  Vec2 to{object.at.x, moved.y != 0 ? object.at.y : _now.at.y};
  _before.at = {to.x, moved.y != 0 ? to.y : _before.at.y};
  _now.at = to;
  _body->SetTransform(To(to), 0);
}

// Others feel how fast it comes. It takes a few steps to get there, the fewer the farther it is: what moves
// by whole pixels must not throw off what lies on it. What jumps is simply there.
void Body::Follow(const State& to, int steps) {
  constexpr float longestWay = 0.5f, oneStepWay = 0.3f, leastShare = 0.2f, nothing = 1e-4f;
  // Without a step nothing moves, and the speeds below would be divided by zero seconds.
  if (steps == 0) return;
  if (_size != Owner().Size()) {
    while (b2Fixture* old = _body->GetFixtureList()) _body->DestroyFixture(old);
    AddShapes(ScaleOf(Owner().ToScreen()) / ScaleOf(_space->Owner().ToScreen()) / _space->unit);
  }
  Vec2 way = to.at - From(_body->GetPosition());
  float turn = to.turn - _body->GetAngle(), seconds = static_cast<float>(steps * Space::step);
  bool jumps = way.Length() > longestWay, isStill = way.Length() < nothing && turn == 0;
  if (jumps) _body->SetTransform(To(to.at), to.turn);
  if (jumps || isStill) way = {}, turn = 0;
  float share = std::clamp(way.Length() / oneStepWay, leastShare, 1.f);  // of the way, in each step
  // Each step covers `share` of what is left. For 0.03 m the share is 0.1, raised to 0.2; two
  // steps make 1 - 0.8 * 0.8 = 0.36 of the way, 0.0108 m in 0.04 s, so it moves at 0.27 m/s.
  way = way * (1 - std::pow(1 - share, static_cast<float>(steps)));
  _body->SetLinearVelocity(To(way / seconds));
  _body->SetAngularVelocity(turn / seconds);
  _now = to;
}

void Body::BeginStep() {
  if (!MovesByItself()) return;
  _before = _now;
  if (kind == Kind::Falls) _body->SetLinearVelocity({0, _body->GetLinearVelocity().y});
}

void Body::EndStep() {
  if (!MovesByItself()) return;
  State reached = Now();
  // Pushes to the side are undone: its x comes from its object alone.
  if (kind == Kind::Falls) reached.at.x = _before.at.x;
  if (kind == Kind::Turns) {
    // At 200 degrees a second and steps of 0.02 s a lever turns by 4 degrees a step at most,
    // however hard it is pushed.
    float way = fastest * degree * static_cast<float>(Space::step);
    reached.turn = std::clamp(reached.turn, _before.turn - way, _before.turn + way);
    reached.turn = std::clamp(reached.turn, least * degree, most * degree);
  }
  if (reached.at != From(_body->GetPosition()) || reached.turn != _body->GetAngle())
    _body->SetTransform(To(reached.at), reached.turn);
  _now = reached;
}

// The player sees it `share` of a step after the last but one, so that it moves evenly in any rhythm of
// frames.
void Body::WriteObject(const Transform& above, float share) {
  if (kind == Kind::Turns) {
    // The object's turn counts from its parent: halfway between 10 and 14 degrees, under a parent
    // turned by 5, it is set to 7.
    Owner().place.turn = Mix(_before.turn, _now.turn, share) / degree - TurnOf(above) / degree;
    return;
  }
  float height = Mix(_before.at.y, _now.at.y, share) * _space->unit;
  Vec2 x = Owner().Position();
  Vec2 at = above.Inverse() * Vec2{(above * x).x, height};
  Owner().SetPosition({x.x, at.y});
  // Read back, not computed, so that rounding in SetPosition doesn't look like a move to
  // ReadObject.
  _shown = Owner().Position();
}

}  // namespace engine

/*
 * Throws out small pictures in bursts or as a stream and moves them until their life is over.
 * Restart puts the emitter on the shared list `burning`; MoveAll advances what is listed and takes
 * off emitters that are burnt out, invisible or gone. Draw only reads the particles, deriving
 * colour and size from the share of life that has passed.
 */
#include "motion/Emitter.h"

#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "base/Random.h"
#include "draw/Painter.h"
#include "scene/Object.h"
#include "scene/World.h"

namespace engine {

namespace {

constexpr float radians = 0.017453292519943295f;
// From one to the next; however many there are, they lie evenly across the box.
constexpr float goldenStep = 0.61803399f;

std::vector<Ref<Emitter>> burning;

float Dice() { return static_cast<float>(Random::OfBeauty().Real()); }
float Between(Vec2 range) { return Mix(range.x, range.y, Dice()); }

}  // namespace

void Emitter::Created() { _particles.reserve(static_cast<size_t>(std::max(burst, 0))); }

void Emitter::Restart() {
  _particles.clear();
  _age = _owed = 0;
  _across = Dice();
  _burstsLeft = bursts;
  Burst();
  // Listed twice, an emitter would be advanced twice per step, so _isListed must always agree with
  // the list.
  if (!_isListed) burning.push_back(this);
  _isListed = true;
  World::Attend(World::Moment::Particles, &MoveAll);
}

void Emitter::Burst() {
  for (int i = 0; i < burst; ++i) Emit();
  --_burstsLeft;
}

void Emitter::Hidden() { _particles.clear(); }

void Emitter::Emit() {
  // A particle beyond the limit is dropped, not postponed.
  if (static_cast<int>(_particles.size()) >= most) return;
  Vec2 at;
  if (shape == Shape::Box) {
    at = {(_across * 2 - 1) * extent.x, (Dice() * 2 - 1) * extent.y};
    // Goes on round the width: from 0.5 to 1.118, which wraps to 0.118.
    _across = std::fmod(_across + goldenStep, 1.f);
  }
  if (shape == Shape::Circle) {
    // The root spreads particles evenly over the area: a quarter of them lie within half the
    // radius, which is a quarter of the circle. Without it they would crowd in the middle.
    float angle = Dice() * 360 * radians, far = std::sqrt(Dice());
    at = Vec2{std::cos(angle), std::sin(angle)} * far * extent;
  }
  float angle = Between(direction) * radians, fast = Between(speed);
  _particles.push_back({at, Vec2{std::cos(angle), std::sin(angle)} * fast, Between(grain), Between(tilt),
                        Between(spin), 0, std::max(Between(life), 0.01f)});
}

bool Emitter::Advance(float seconds) {
  // Exponential, so two half steps slow as much as one whole; with `slowing` at 1, about 37 % of
  // the speed is left after a second.
  float kept = std::exp(-slowing * seconds);
  for (Particle& particle : _particles) {
    particle.age += seconds;
    particle.speed = (particle.speed + pull * seconds) * kept;
    particle.at += particle.speed * seconds;
    particle.turn += particle.spin * seconds;
  }
  // Removing the dead first makes room under `most` for the new ones below, which also start
  // unmoved. It keeps the age in Draw below the full life, too.
  std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });
  // With three bursts 0.1 apart, Restart fires the first and leaves two, due at ages 0.1 and 0.2.
  bool streams = rate > 0 && (duration <= 0 || _age < duration);
  _age += seconds;
  while (_burstsLeft > 0 && _age >= pause * static_cast<float>(bursts - _burstsLeft)) Burst();
  // A rate of 50 over 0.03 s owes 1.5: one is emitted and 0.5 carried over to the next step.
  if (streams)
    for (_owed += rate * seconds; _owed >= 1; --_owed) Emit();
  return streams || _burstsLeft > 0 || !_particles.empty();
}

void Emitter::MoveAll(double) {
  auto seconds = static_cast<float>(Clock::Step());
  std::erase_if(burning, [&](Ref<Emitter>& emitter) {
    if (!emitter) return true;
    bool goesOn = emitter->Owner().IsVisible() && emitter->Advance(seconds);
    emitter->_isListed = goesOn;
    return !goesOn;
  });
}

void Emitter::Draw(Painter& painter, const Transform& at, float alpha) {
  if (!sprite) return;
  // The longer side becomes 1, so a sprite of 200 by 100 with a grain of 20 is drawn 20 by 10.
  Vec2 whole = sprite->size / std::max(sprite->size.x, sprite->size.y);
  for (const Particle& particle : _particles) {
    float age = particle.age / particle.life;
    Color shown = color * Mix(Color(), fades, age);
    shown.a *= alpha;
    Vec2 box = whole * particle.size * Mix(1, grows, age);
    painter.Picture(at * Transform::Of(particle.at, particle.turn, {1, 1}), {box * -0.5f, box}, *sprite,
                    shown, additive ? Blend::Additive : Blend::Normal);
  }
}

std::span<const std::string_view> NamesOf(Shape) {
  static constexpr std::string_view names[] = {"point", "circle", "box"};
  return names;
}

}  // namespace engine

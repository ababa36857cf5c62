#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "canvas/Graphic.h"
#include "draw/Sprite.h"

namespace engine {

enum class Shape { Point, Circle, Box };

// Pearls, sparks, drops: a burst or a stream of small pictures. It begins anew whenever its object appears
// and clears when it is hidden, so a pooled effect needs nobody to start it. What has burnt out costs
// nothing.
class Emitter : public Graphic {
 public:
  const Sprite* sprite = nullptr;
  bool additive = false;
  int burst = 0;       // this many at once, at the beginning ...
  int bursts = 1;      // ... and again, so often in all,
  float pause = 0.1f;  // with so many seconds between them
  float rate = 0;      // then so many a second ...
  float duration = 0;  // ... for this long; 0: for ever
  Shape shape = Shape::Point;
  Vec2 extent;  // of the shape, from its middle
  // Ranges: each particle draws its own value between the two. `grain` is how large it is.
  Vec2 life{0.5f, 0.8f}, speed{0, 0}, grain{20, 20}, tilt{0, 0}, spin{0, 0};
  Vec2 direction{0, 360};   // degrees; 90 is up
  Vec2 pull;                // acceleration: gravity, or pearls that rise
  float slowing = 0;        // share of the speed that is lost per second
  float grows = 1;          // size at the end of life, as a factor
  Color fades{1, 1, 1, 0};  // colour at the end of life, as a factor
  int most = 100;
  Fields(sprite, color, additive, burst, bursts, pause, rate, duration, shape, extent, life, speed, grain,
         tilt, spin, direction, pull, slowing, grows, fades, most)

  void Restart();
  size_t Count() const { return _particles.size(); }

  void Created() override;
  void Shown() override { Restart(); }
  void Hidden() override;
  void Draw(Painter& painter, const Transform& at, float alpha) override;

 private:
  struct Particle {
    Vec2 at, speed;
    float size, turn, spin;
    float age, life;
  };
  void Emit();
  void Burst();
  bool Advance(float seconds);  // false: burnt out
  static void MoveAll(double);
  bool _isListed = false;
  int _burstsLeft = 0;
  float _age = 0, _owed = 0;
  float _across = 0;  // where in a box the next one begins
  std::vector<Particle> _particles;
};

std::span<const std::string_view> NamesOf(Shape);

}  // namespace engine

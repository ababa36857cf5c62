#pragma once

namespace game {

// The puffin's ride: from the shore over a jetty, which breaks behind him, and up the lever to the traffic
// light. There he waits, as long as the lever lets him. Places are canvas units across the screen.
class Ride {
 public:
  static constexpr float jettyBreaks = -200, light = 200, edge = -220;

  enum class Doing {
    Waits,
    Treads,  // on the spot, because the lever moves below him
    Rides,
    RollsBack,
    Falls
  };

  explicit Ride(float start) : _at(start) {}

  // So many seconds lie between the light and the edge; 0: the usual ones.
  void SetSeconds(float seconds);
  float At() const { return _at; }
  float Share() const;  // 0 at the edge, 1 at the light
  bool IsInDanger() const { return _at <= 60; }

  // While nothing holds him up: from the shore, and off when the light is green.
  void Hurry(float seconds) { _at += 300 * seconds; }
  // The lever's angle is in degrees, 0 to 360.
  Doing Move(float lever, float seconds);

  static bool RollsAt(float lever) { return lever >= 30 && lever < 120; }
  static bool IsLevel(float lever) { return lever < 5 || lever > 355; }

 private:
  float _at;
  float _speed = 150;
};

}  // namespace game

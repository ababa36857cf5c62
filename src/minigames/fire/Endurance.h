#pragma once

namespace game {

// How long the gull still holds out above the fire. It gets less all the time; each cleared water block gives
// some back, at once, while its water is still in the air.
class Endurance {
 public:
  enum class State { Calm, Worried, Desperate, Lost };

  Endurance() = default;
  Endurance(float full, float sip);  // seconds; without a full measure he has the usual one

  void Drain(float seconds);
  void Drink();

  float Share() const { return _left / _full; }  // 1: as strong as he was
  State Now() const;

 private:
  float _full = 20, _sip = 5, _left = _full;
};

}  // namespace game

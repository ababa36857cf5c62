#pragma once
#include "minigames/lever/LeverStory.h"

namespace game {

class StaminaBar;
class SunLens;

// The laser escape. A turtle hides behind a wall at which the lever throws the light of the sun-lens. A lever
// that leans frightens him, and when it leans far the light burns his strength away. When the time is up the
// lens bursts, and he is free.
class LaserStory : public LeverStory {
 protected:
  void Prepare() override;
  void PlayFrame(float seconds) override;
  void TimeIsUp() override;
  float Stamina() const override;

 private:
  engine::Skeleton& Turtle() const;
  SunLens& Lens() const;
  StaminaBar& Bar() const;
  void Burn(float seconds);
  void Lose();
  engine::Task<> Whimper();
  void Calm();

  float _bears = 0, _burnt = 0;  // seconds in the light
  int _whimper = 0;
};

}  // namespace game

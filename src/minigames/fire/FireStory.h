#pragma once
#include <functional>
#include <optional>

#include "base/Vec.h"
#include "minigames/fire/Endurance.h"
#include "minigames/lever/LeverStory.h"

namespace game {

// A gull above a fire. Second by second it gets harder for him; the water of cleared blocks holds the fire
// down and gives him new strength. He is safe when the rain comes, at the end of the time.
class FireStory : public LeverStory {
 protected:
  void Prepare() override;
  void GoesOn() override;
  void StandsStill() override;
  void PlayFrame(float seconds) override;
  void TimeIsUp() override;
  float Stamina() const override { return _gull.Share(); }

 private:
  struct Feeling;
  void TakeWater(engine::Vec2 from);
  void EnjoyWater() const;
  void ShowHowHeIs();
  void Feel(const Feeling& feeling, std::function<void()> then = nullptr) const;
  void Lose();

  Endurance _gull;
  std::optional<Endurance::State> _shown;
};

}  // namespace game

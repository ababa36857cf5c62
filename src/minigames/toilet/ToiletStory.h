#pragma once
#include <string_view>

#include "minigames/lever/LeverStory.h"

namespace game {

// An otter in a hurry. While the plank lies level he runs for the beach hut; when the blocks tilt it he has
// to hold on and shuffles back. He must be there before the time is up.
class ToiletStory : public LeverStory {
 protected:
  void Prepare() override;
  void Begin() override;
  void GoesOn() override;
  void StandsStill() override;
  void PlayFrame(float seconds) override;
  void Ticked(int secondsLeft) override;
  void TimeIsUp() override;
  void WinAtOnce() override { Arrive(); }
  float Way() const override;
  float Spent() const override { return Way(); }

 private:
  engine::Object& Otter() const;
  void Hurry(std::string_view how, float pace);
  void Step(float way);
  engine::Task<> KeepPace();
  void Arrive();
  engine::Task<> GoIn();

  float _start = 0, _door = 0;  // where he began, and from where on he is there
  float _speed = 0;             // canvas units a second
};

}  // namespace game

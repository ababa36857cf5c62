#pragma once
#include <string_view>

#include "minigames/bike/Ride.h"
#include "minigames/lever/LeverStory.h"

namespace game {

// The bike rescue. A puffin rides over a jetty, which breaks behind him, and up to a traffic light that
// stands behind the lever. While the lever leans he rolls back towards the fish; when the time is up the
// light turns green.
class BikeStory : public LeverStory {
 protected:
  void Prepare() override;
  void Begin() override;
  void PlayFrame(float seconds) override;
  void TimeIsUp() override;
  void WinAtOnce() override;
  float Stamina() const override { return _ride.Share(); }

 private:
  engine::Skeleton& Figure(std::string_view name) const;
  void Place();  // the puffin
  void Cycle(std::string_view how, bool loops = true);
  void Tempt(bool isNearer);
  engine::Task<> Arrive();
  void BreakJetty();
  void Fall();
  engine::Task<> Splash();
  void RideOff();
  engine::Task<> RideAway();

  engine::Ref<engine::Skeleton> _puffin;
  Ride _ride{0};
  bool _hasRung = false;
};

}  // namespace game

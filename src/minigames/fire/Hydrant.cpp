/*
 * Switches the water jet between weak and strong without breaking off a change. Follow() notes
 * what is wanted, and Turn() carries it out and checks again when the jet has changed.
 */
#include "minigames/fire/Hydrant.h"

#include <utility>

#include "minigames/lever/Act.h"
#include "services/audio/ManagerAudio.h"

namespace game {

namespace {
constexpr std::string_view trickling = "water_cannon_low_idle", gushing = "water_cannon_high_idle";
}

void Hydrant::Trickle() {
  Act(*figure, "water_cannon_idle");
  Follow(false);
}
void Hydrant::Gush() {
  Act(*figure, "water_cannon_collect");
  Follow(true);
}

void Hydrant::Follow(bool isStrong) {
  _shallBeStrong = isStrong;
  if (!_isChanging) Turn();
}

// A jet that has begun to rise or to sink does so to the end.
void Hydrant::Turn() {
  bool hasChanged = std::exchange(_isStrong, _shallBeStrong) != _shallBeStrong;
  // The sound is set even if the jet stays as it is, and it changes when the jet begins to turn.
  Sound();
  if (!hasChanged) return;
  _isChanging = true;
  Act(*jet, _isStrong ? "water_cannon_low_to_high" : "water_cannon_high_to_low", false, [this] {
    Act(*jet, _isStrong ? gushing : trickling);
    _isChanging = false;
    // A Gush() that came while the jet was sinking has only left its wish, which is taken up here.
    if (_isStrong != _shallBeStrong) Turn();
  });
}

void Hydrant::Sound() const {
  ManagerAudio::StopSound(trickling);
  ManagerAudio::StopSound(gushing);
  if (_isHeard) ManagerAudio::PlaySound(_isStrong ? gushing : trickling, 0, true);
}

void Hydrant::BeHeard(bool isHeard) {
  _isHeard = isHeard;
  Sound();
}

}  // namespace game

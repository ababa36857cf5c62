#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// Whether the game opens on its home page, and where the player finds himself after leaving it.
struct HomeRules {
  bool hasButton = false;  // the settings lead there
  bool isOn = false;
  int firstRound = -1;             // from here on it opens; -1: only with a mode
  std::vector<std::string> modes;  // with one of these unlocked it opens sooner
  // Where the next cold start leads after the player left the game from here.
  std::string afterHome, afterBoard, afterJourney, afterDaily, afterMiniGames;
  Fields(hasButton, isOn, firstRound, modes, afterHome, afterBoard, afterJourney, afterDaily, afterMiniGames)

  bool OpensHome() const;
  // Whether there is no other way than the home page, whatever the player just closed.
  bool LeadsOnlyHome(std::string_view closed = "") const;
  std::string NextStart(std::string_view left) const;
  static HomeRules Read(const Topic& topic);
};
inline RemoteRecord<HomeRules> homeRules{"jrypr-1anc2nuzr"};

}  // namespace game

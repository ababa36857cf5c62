#pragma once
#include <optional>

#include "app/SingletonComponent.h"

namespace game {

// The game while an ad covers it: its music is off, and when the player is back from the ad, that is no
// return which could bring the next one.
class CoveredGame : public SingletonComponent<CoveredGame> {
 public:
  // Of the game, which stands still behind an open ad. One that neither opens nor fails is given up then.
  static constexpr double longestSilence = 10;

  void Cover();  // an ad has been asked for
  void Uncover(bool wasSeen);

  void Paused() override;
  void Resumed() override;

 private:
  bool IsBackForLong() const;
  bool _isCovered = false;
  std::optional<double> _returned;  // since it was covered, by the game's clock
};

}  // namespace game

#pragma once
#include <string_view>

#include "base/Json.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// How the gold block's offer is being adjusted: less for players who refuse it, more when videos pay well.
enum class GoldDisturb { fewer_gold_ad_on, fewer_gold_ad_off, more_gold_ad_on, more_gold_ad_off };

// Reports about the round that are more than an event by name (for those see Reports).
class RoundReports : public Neighbour<RoundReports> {
 public:
  virtual void AppOpen(bool /*isRestart*/, bool /*isOver*/) {}
  virtual void StrategyParams() {}  // how the player's growth sets up the board
  virtual void GoldDisturbed(GoldDisturb /*what*/, int /*bronzeWeight*/, int /*goldWeight*/,
                             double /*ecpm*/) {}
  virtual void UserState() {}  // the large one, once a finished round
  virtual void ShouldShowInterstitial(std::string_view /*entrance*/) {}
  virtual void FirstGameEvent(std::string_view /*name*/, const engine::Json& /*values*/) {
  }  // first game only
  virtual void HostEvent(std::string_view /*name*/, const engine::Json& /*values*/ = {}) {}
};

}  // namespace game

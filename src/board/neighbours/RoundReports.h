#pragma once
#include <string_view>

#include "base/Json.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// How the gold block's offer is being adjusted: less for players who refuse it, more when videos pay well.
enum class GoldDisturb { fewer_gold_ad_on, fewer_gold_ad_off, more_gold_ad_on, more_gold_ad_off };

// Reports about the round that are more than an event by name (for those see Reports).
class RoundReports : public Neighbour<RoundReports> {
 public:
  virtual void FirstOpenToday() {}  // what kind of phone it is, and when the game was opened first
  virtual void GuideStepParams(int /*slides*/, int /*journeySlides*/) {}
  virtual void AppOpen(bool /*isRestart*/, bool /*isOver*/) {}
  virtual void StrategyParams() {}  // how the player's growth sets up the board
  virtual void GoldDisturbed(GoldDisturb /*what*/, int /*bronzeWeight*/, int /*goldWeight*/,
                             double /*ecpm*/) {}
  // The large one, once a finished round; it also counts the round into the player's life.
  virtual void UserState() { PlayerProfile::CountRound(); }
  virtual void LevelReached(int /*level*/) {}
  virtual void ShouldShowInterstitial(std::string_view /*entrance*/) {}
  virtual void ShouldShowRewardVideo(std::string_view /*entrance*/) {}
  // The offer of a video ("continue") has been taken, or only seen.
  virtual void RewardEntranceShow(std::string_view /*kind*/, bool /*isTaken*/) {}
  virtual void AdEvent(std::string_view /*name*/, const engine::Json& /*values*/) {}
  // Told in the player's first game only.
  virtual void FirstGameEvent(std::string_view /*name*/, const engine::Json& /*values*/) {}
  virtual void HostEvent(std::string_view /*name*/, const engine::Json& /*values*/ = {}) {}
};

}  // namespace game

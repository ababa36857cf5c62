#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "base/Json.h"
#include "state/neighbours/Neighbour.h"

namespace game {

struct AdFacts;
enum class AdKind;
enum class AdStep;

// How the gold block's offer is being adjusted: less for players who refuse it, more when videos pay well.
enum class GoldDisturb { fewer_gold_ad_on, fewer_gold_ad_off, more_gold_ad_on, more_gold_ad_off };

// Which rounds a milestone counts. AnyMode counts all of them together.
enum class CountedRounds { AnyMode, DailyChallenge, Journey, MiniGames };

// Everything the game tells about itself and its player, whoever hears it in the end. Telling never fails and
// never makes the game wait.
class Reports : public Neighbour<Reports> {
 public:
  // --- what happens, for our own servers: a name with its values, an object, or null when it has none ---
  virtual void Event(std::string_view /*name*/, const engine::Json& /*values*/ = {}) {}
  // The same for what becomes of ads. There is a lot of it, and settings may keep some back.
  virtual void AdEvent(std::string_view /*name*/, const engine::Json& /*values*/ = {}) {}

  // --- for the remote configuration, which compares groups of players; "" when there is no value ---
  virtual void RuleEvent(std::string_view /*name*/, std::string_view /*value*/ = "") {}
  virtual void TopicEvent(std::string_view /*topic*/, std::string_view /*name*/,
                          std::string_view /*value*/ = "") {}

  // --- for whoever brought the player, and may be paid for how far he gets ---
  virtual void TriggerEvent(std::string_view /*name*/) {}  // once in a player's life
  // Told when the first value of all reaches the threshold; no later one counts.
  virtual void TriggerFirst(std::string_view /*name*/, double /*value*/, double /*threshold*/) {}
  // Each time, and once more by the name of this version. `ad` says which one it was, null when nobody wants
  // to know.
  virtual void TriggerRevenue(std::string_view /*name*/, double /*revenue*/,
                              const engine::Json& /*ad*/ = {}) {}
  virtual void TriggersChanged() {}  // the configuration has new rules for them
  // How much of a value may be told under that name, for whoever tells it himself; 0: nothing.
  virtual double Postback(std::string_view /*name*/, double /*value*/) { return 0; }

  // --- for the phone's statistics, which only count names ---
  virtual void CountEvent(std::string_view /*name*/) {}

  // ------ from here on the game says what has happened, and the reports know what there is to tell ------

  // --- a player's life with the game ---
  virtual void RoundPlayed(CountedRounds) {}
  virtual void TimePlayed(CountedRounds, int /*seconds*/) {}
  virtual void LevelReached(int /*level*/) {}
  virtual void RatedHighly() {}  // with four stars or more, for the first time

  // --- the game opens, rests and closes ---
  virtual void Begin() {}          // before everything else
  virtual void StartTrackers() {}  // the player has agreed; starting them again does nothing
  virtual void LimitDataUse(bool /*isLimited*/) {}
  virtual void BoardOpened() {}       // the main board, also when the player comes back to it
  virtual void LastSessionEnded() {}  // how, and whether an ad may have made the player leave
  virtual void RemindersAreOn() {}    // or not
  virtual void OpenedByReminder(std::string_view /*data*/) {}
  virtual void AppOpened(bool /*isRestart*/, bool /*isRoundOver*/) {}
  virtual void FirstOpenToday() {}  // what kind of phone it is, and when the game was opened first
  virtual void DayBegan() {}        // the player's first round today
  virtual void Returned() {}        // on which day after the first
  virtual void Started() {}         // the first time today it tells how this phone writes dates

  // --- the player and the round ---
  virtual void RoundState() {}  // the large one, once a finished round
  virtual void GuideSteps(int /*slides*/, int /*journeySlides*/) {}
  virtual void GrowthOfRows() {}  // how the player's growth sets up the board
  virtual void AbilityGradeChanged(int /*from*/) {}
  virtual void NewUserAbilityGrade(int /*grade*/) {}
  virtual void NewUserAbility(float /*score*/) {}
  virtual void DailyChallengeUnlocked() {}
  virtual void MiniGameUnlocked() {}
  // A small button on the board that leads elsewhere: "dc", "events", "minigame" or "bundle".
  virtual void ShortcutShown(std::string_view /*kind*/) {}
  virtual void ShortcutClicked(std::string_view /*kind*/) {}
  virtual void ShortcutLiked(std::string_view /*kind*/, int /*howMuch*/) {}

  // --- offers: "GoldBlock", "Continue", "TimeLimited", "TimeLimitedGoldBlock" or "Journey_Skip" ---
  virtual void ShouldShowInterstitial(std::string_view /*entrance*/) {}
  virtual void ShouldShowRewardVideo(std::string_view /*entrance*/) {}
  virtual void VideoOfferDue(std::string_view /*offer*/) {}
  virtual void VideoOfferShown(std::string_view /*offer*/, bool /*isTaken*/) {}  // taken, or only seen
  virtual void GoldDisturbed(GoldDisturb /*what*/, int /*bronzeWeight*/, int /*goldWeight*/,
                             double /*ecpm*/) {}
  virtual void GoldOffer(std::string_view /*event*/) {}  // with the round's figures about gold
  // "chance", "show", "click" or "revenue" of a video in these modes.
  virtual void DailyGoldVideo(std::string_view /*step*/, std::string_view /*value*/ = "") {}
  virtual void JourneyVideo(std::string_view /*step*/, std::string_view /*value*/ = "") {}

  // --- what ads do and earn (see state/records/AdFacts.h) ---
  // An event that names the ad; without one nothing is told.
  virtual void AdInfoEvent(std::string_view /*name*/, const AdFacts* /*ad*/,
                           const engine::Json& /*values*/ = {}) {}
  virtual void AdWent(AdStep, AdKind, const AdFacts& /*ad*/, int64_t /*milliseconds*/ = -1,
                      std::string_view /*error*/ = "") {}
  virtual void AdSeen(AdKind, std::string_view /*entrance*/) {}  // a video: to its end
  virtual void AdClosed(AdKind, int64_t /*shownSince*/) {}
  virtual void AdPaid(AdKind, double /*revenue*/, const AdFacts* /*ad*/) {}
  // Ads have earned this much since the last report; answers what is still to be reported.
  virtual float AdRevenue(float unreported) { return unreported; }
  virtual void AdRevenueToday(float /*sum*/) {}

  // --- finished records, for our own servers ---
  virtual void AdRecord(std::string_view /*json*/, std::string_view /*adChance*/) {}
  virtual void BannerReturnRecord(std::string_view /*json*/, std::string_view /*adChance*/) {}
  virtual void BaseRecord() {}

  virtual std::string DeviceId() { return ""; }  // by which they know this phone
};

}  // namespace game

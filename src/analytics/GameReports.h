#pragma once
#include <string_view>

#include "analytics/AdEarnings.h"
#include "analytics/AdNetworks.h"
#include "analytics/source/SourceReports.h"

namespace game {

// Works out what there is to tell at the moments of the game: it opens, a round ends, something is offered,
// an ad has paid. Who is to hear of it depends on what it is; all events stand in AllEvents.h.
class GameReports : public SourceReports {
 public:
  // --- a player's life with the game ---
  void RoundPlayed(CountedRounds rounds) override;
  void TimePlayed(CountedRounds rounds, int seconds) override;
  void LevelReached(int level) override;
  void DailyChallengeUnlocked() override;
  void MiniGameUnlocked() override;

  // --- the game opens ---
  void LastSessionEnded() override;
  void RemindersAreOn() override;
  void OpenedByReminder(std::string_view data) override;
  void AppOpened(bool isRestart, bool isRoundOver) override;
  void FirstOpenToday() override;
  void DayBegan() override;
  void Returned() override;
  void Started() override;

  // --- the player and the round ---
  void RoundState() override;
  void GuideSteps(int slides, int journeySlides) override;
  void GrowthOfRows() override;
  void AbilityGradeChanged(int from) override;
  void NewUserAbilityGrade(int grade) override;
  void NewUserAbility(float score) override;
  void ShortcutShown(std::string_view kind) override;
  void ShortcutClicked(std::string_view kind) override;
  void ShortcutLiked(std::string_view kind, int howMuch) override;

  // --- offers, in OfferReports.cpp ---
  void ShouldShowInterstitial(std::string_view entrance) override;
  void ShouldShowRewardVideo(std::string_view entrance) override;
  void VideoOfferDue(std::string_view offer) override;
  void VideoOfferShown(std::string_view offer, bool isTaken) override;
  void GoldDisturbed(GoldDisturb what, int bronzeWeight, int goldWeight, double ecpm) override;
  void GoldOffer(std::string_view event) override;
  void DailyGoldVideo(std::string_view step, std::string_view value) override;
  void JourneyVideo(std::string_view step, std::string_view value) override;

  // --- ads, there too ---
  void AdInfoEvent(std::string_view name, const AdFacts* ad, const engine::Json& values) override;
  void AdSeen(AdKind kind, std::string_view entrance) override;
  void AdClosed(AdKind kind, int64_t shownSince) override;
  void AdPaid(AdKind kind, double revenue, const AdFacts* ad) override;
  float AdRevenue(float unreported) override;
  void AdRevenueToday(float sum) override;
  double Postback(std::string_view name, double value) override;

 protected:
  const AdNetworks _networks = AdNetworks::OfThisGame();

 private:
  AdEarnings _earnings;
};

}  // namespace game

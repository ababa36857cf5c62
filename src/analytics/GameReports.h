#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "analytics/AdEarnings.h"
#include "analytics/AdNetworks.h"
#include "analytics/RevenueReports.h"
#include "analytics/ServerReports.h"
#include "app/Singleton.h"
#include "host/PhoneReports.h"

namespace game {

// Hands on what the game tells to those whom it concerns, and works out what there is to tell at its moments:
// it opens, a round ends, something is offered, an ad has paid. All events stand in AllEvents.h.
class GameReports : public PhoneReports, public Singleton<GameReports> {
 public:
  GameReports();

  // --- our own servers ---
  void Event(std::string_view name, const engine::Json& values) override;
  void AdRecord(std::string_view json, std::string_view adChance) override;
  void BannerReturnRecord(std::string_view json, std::string_view adChance) override;
  void BaseRecord() override { _servers.TellOfPhone(); }
  std::string DeviceId() override { return _servers.DeviceId(); }

  // --- whoever brought the player, and the phone's statistics ---
  void TriggerEvent(std::string_view name) override;
  void TriggerFirst(std::string_view name, double value, double threshold) override;
  void TriggerRevenue(std::string_view name, double revenue, const engine::Json& ad) override;
  void TriggersChanged() override;
  double Postback(std::string_view name, double value) override;
  void CountEvent(std::string_view name) override;

  // --- a player's life with the game ---
  void RoundPlayed(CountedRounds rounds) override;
  void TimePlayed(CountedRounds rounds, int seconds) override;
  void LevelReached(int level) override;
  void DailyChallengeUnlocked() override;
  void MiniGameUnlocked() override;
  void RatedHighly() override;

  // --- the game opens ---
  void Begin() override;
  void StartTrackers() override;
  void LimitDataUse(bool isLimited) override;
  void BoardOpened() override;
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
  void AdWent(AdStep step, AdKind kind, const AdFacts& ad, int64_t millis, std::string_view error) override;
  void AdSeen(AdKind kind, std::string_view entrance) override;
  void AdClosed(AdKind kind, int64_t shownSince) override;
  void AdPaid(AdKind kind, double revenue, const AdFacts* ad) override;
  float AdRevenue(float unreported) override;
  void AdRevenueToday(float sum) override;

 private:
  ServerReports& _servers;
  const AdNetworks _networks = AdNetworks::OfThisGame();
  const RevenueReports _revenue;
  AdEarnings _earnings;
};

}  // namespace game

#include <fmt/format.h>

#include <cmath>
#include <string>
#include <utility>

#include "analytics/GameReports.h"
#include "analytics/source/ClickGuard.h"
#include "analytics/source/KilledAfterAd.h"
#include "analytics/source/Postbacks.h"
#include "analytics/steps/LifetimeCounts.h"
#include "app/Tools.h"
#include "base/Clock.h"
#include "base/Strings.h"
#include "board/model/CurrentBoard.h"
#include "host/DeferredRuleEvents.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/records/AdFacts.h"

namespace game {

using engine::Json;

namespace {

// What is played: mini games count as the main game.
std::string_view Mode() {
  std::string_view section = ModeOfPlay::Current().Section();
  return section == "dc" ? "dc" : section == "event" ? "journey" : "maingame";
}

// An offer in one mode, "dc_goldblock". Levels are skipped on the journey only.
std::string InMode(std::string_view offer) {
  std::string name = engine::InSmallLetters(offer);
  return name == "journey_skip" ? name : fmt::format("{}_{}", Mode(), name);
}

// For what a paid video was watched, by where it was offered: "dc_second_chance".
std::string PaidOffer(std::string_view entrance) {
  auto isFor = [&](std::string_view offer) { return entrance.find(offer) != entrance.npos; };
  if (isFor("journey_skip")) return InMode("Journey_Skip");
  if (isFor("goldblock")) return InMode("GoldBlock");
  if (isFor("second_chance")) return InMode("Continue");
  return InMode(isFor("time_limited") ? "TimeLimited" : "GoldBlock");
}

// With two places.
float Ratio(int part, int whole) {
  if (whole <= 0) return -1;
  return static_cast<float>(std::nearbyint(static_cast<double>(part) / whole * 100) / 100);
}

}  // namespace

// --- offers ---

void GameReports::ShouldShowInterstitial(std::string_view entrance) {
  AdEvent("Should_Show_Interstitial_Ad", Json::Object({{"Entrance", entrance}}));
  RuleEvent("interstitial_chance", "");
}
void GameReports::ShouldShowRewardVideo(std::string_view entrance) {
  AdEvent("Should_Show_Reward_Video", Json::Object({{"Entrance", entrance}}));
  RuleEvent("rewardvideo_chance", "");
}

void GameReports::VideoOfferDue(std::string_view offer) {
  RuleEvent("rewardvideo_should_show", "");
  RuleEvent("rewardvideo_should_show_" + InMode(offer), "");
}
void GameReports::VideoOfferShown(std::string_view offer, bool isTaken) {
  std::string_view value = isTaken ? "1" : "0";
  RuleEvent("reward_entrance_show", value);
  RuleEvent("reward_entrance_show_" + InMode(offer), value);
}

void GameReports::GoldDisturbed(GoldDisturb what, int bronzeWeight, int goldWeight, double ecpm) {
  constexpr std::string_view topic = "topic-8dkv1wgs3";
  constexpr std::string_view names[]{"fewer_gold_ad__on", "fewer_gold_ad__off", "more_gold_ad__on",
                                     "more_gold_ad__off"};
  float now = Ratio(bronzeWeight, goldWeight);
  float before = std::exchange(GameGlobals::Round.specials.goldShare, now);
  std::string_view name = names[static_cast<size_t>(what)];
  LogHelper::LogFormat("SendGoldDisturbToEs {} {} {}", name, before, now);
  Json fewer = Json::Object({{"SpiltGoldBlockRatioBefore", before}, {"SpiltGoldBlockRatioAfter", now}});
  Json more =
      Json::Object({{"spilt_gold_block_ratio_before", before}, {"spilt_gold_block_ratio_after", now}});
  switch (what) {
    case GoldDisturb::fewer_gold_ad_on: {
      if (now == before) return;
      int refusals = PlayerProfile::RefusedGold();
      TopicEvent(topic, "fewer_gold_ad_on", std::to_string(refusals));
      fewer.Set("NoAdClickNum", refusals);
      if (double taken = PlayerProfile::TakenVideoShare(); taken != -1) fewer.Set("LikeAdRVCTR", taken);
      return Event("Fewer_Gold_Ad_On", fewer);
    }
    case GoldDisturb::fewer_gold_ad_off:
      if (now == before) return;
      TopicEvent(topic, "fewer_gold_ad_off", std::to_string(PlayerProfile::DaysSpared()));
      return Event("Fewer_Gold_Ad_Off", fewer);
    case GoldDisturb::more_gold_ad_on:
      more.Set("preload_ad_ecpm", ecpm);
      return Event(name, more);
    case GoldDisturb::more_gold_ad_off:
      return Event(name, more);
  }
}

void GameReports::GoldOffer(std::string_view event) {
  const RoundStatus& round = GameGlobals::Round;
  int64_t score = PlayerProfile::CurScore(), best = PlayerProfile::BestScore();
  Event(event, Json::Object({{"SpecialGold_Steps", round.slides},
                             {"SpecialGold_BestScoreRatio", best > 0 ? score * 100 / best : -1},
                             {"SpecialGold_RemainLines", CurrentBoard::StackHeight()},
                             {"SpecialGold_CurrentNum", round.goldOffers.dialogs},
                             {"SpecialGold_ClickNum", round.goldOffers.videosChosen},
                             {"sumRoundCount", PlayerProfile::TotalRound()}}));
}

void GameReports::DailyGoldVideo(std::string_view step, std::string_view value) {
  if (Mode() == "dc") RuleEvent(fmt::format("dc_rewardvideo_goldblock_{}", step), value);
}
void GameReports::JourneyVideo(std::string_view step, std::string_view value) {
  if (Mode() == "journey" && step != "chance") RuleEvent(fmt::format("reward_{}_journey", step), value);
}

// --- ads ---

void GameReports::AdInfoEvent(std::string_view name, const AdFacts* ad, const Json& values) {
  if (!ad) return LogHelper::Log("Statistics AdES adinfo is null");
  Json full = values;
  full.Set("AdUnitID", ad->unit);
  full.Set("AdUnitFormat", ad->format);
  full.Set("NetworkName", ad->network);
  full.Set("NetworkID", _networks.AdId(ad->network, ad->networkUnit, ad->unit, ad->format));
  AdEvent(name, full);
}

void GameReports::AdWent(AdStep step, AdKind kind, const AdFacts& ad, int64_t millis,
                         std::string_view error) {
  if (step == AdStep::ad_click) ClickGuard::Instance().AdClicked();
  _revenue.SendAd(step, kind, ad, millis, !error.empty());
}

void GameReports::AdSeen(AdKind kind, std::string_view entrance) {
  if (kind == AdKind::rewardedvideo) LifetimeCounts::VideoSeen(entrance);
  if (kind == AdKind::interstitial) LifetimeCounts::AdSeen(entrance);
  if (kind == AdKind::splash) LifetimeCounts::SplashSeen();
}

// Whoever takes longer has put the phone away.
void GameReports::AdClosed(AdKind kind, int64_t shownSince) {
  constexpr int64_t longest = 150;
  int64_t seconds = (engine::Clock::LocalMillis() - shownSince) / 1000;
  if (seconds < 0 || seconds > longest) return;
  RuleEvent(kind == AdKind::rewardedvideo ? "rewardvideo_show_duration" : "interstitial_show_duration",
            std::to_string(seconds));
}

// What a video has earned waits until it has closed.
void GameReports::AdPaid(AdKind kind, double revenue, const AdFacts* ad) {
  if (kind == AdKind::interstitial) KilledAfterAd::AdPaid();
  if (kind == AdKind::rewardedvideo && ad)
    DeferredRuleEvents::Instance().Add("rewardvideo_revenue_" + PaidOffer(ad->placement),
                                       Tools::ToString(revenue));
  _earnings.Paid(static_cast<float>(revenue), ad);
}

float GameReports::AdRevenue(float unreported) {
  return Postbacks::Instance().TellFirebaseRevenue("sum_adrev", unreported, 0.01f, "USD");
}
void GameReports::AdRevenueToday(float sum) { AdEarnings::TellSumOfToday(sum); }

}  // namespace game

/*
 * Puts an ad between two rounds and makes sure that the caller can go on in every case. Before
 * turns a permission into reports, asks whether an ad is ready, and then either runs the
 * continuation itself or hands it to PlayAd. Offer takes the same path with a continuation that
 * does nothing.
 */
#include "board/round/AdBreak.h"

#include <fmt/format.h>

#include <string>

#include "state/MiniGameFacts.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Json;

namespace {

// The remote configuration counts the ads of some modes by themselves.
void TellRules(AdPlace place) {
  using enum AdPlace;
  if (place == DailyLevelPassed || place == DailyLevelReplay || place == DailyLevelFailed)
    return Reports::Get().RuleEvent("dc_interstitial_display");
  if (place != MiniGamePassed && place != MiniGameFailed && place != MiniGameLeft) return;
  std::string_view end = NameOf(place);  // "minigames_quit"
  // "minigames_quit" leaves "quit". A name without '_' stays whole, since npos + 1 wraps round to
  // 0.
  end.remove_prefix(end.find('_') + 1);
  Reports::Get().RuleEvent(fmt::format("mg_interstitial_display_{}", end),
                           std::to_string(FactsOf(CurrentMiniGame()).number));
}

}  // namespace

void AdBreak::Offer(InterAdEntrance entrance, AdPlace place) {
  Before(Ads::Get().TakeAdTurn(entrance), place, "main_game", [] {});
}

bool AdBreak::Before(const Ads::Permission& permission, AdPlace place, std::string_view mode,
                     std::function<void()> then) {
  Reports& reports = Reports::Get();
  bool isReady = false;
  if (permission.isAllowed) {
    reports.ShouldShowInterstitial(NameOf(place));
    isReady = Ads::Get().IsAdReady();  // asked once: where none is, each question has another one loaded
  } else {
    reports.AdEvent(
        "Should_Not_Show_Interstitial_Ad",
        Json::Object({{"Entrance", NameOf(place)}, {"Reason", permission.reason}, {"Source", mode}}));
  }
  if (!isReady) {
    // Has already run when false is returned, so a caller must not go on a second time by itself.
    then();
    return false;
  }
  reports.AdEvent("Ready_Show_Interstitial_Ad", Json::Object({{"Entrance", NameOf(place)}}));
  TellRules(place);
  Ads::Get().PlayAd(place, std::move(then));
  return true;
}

}  // namespace game

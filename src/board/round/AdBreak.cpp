#include "board/round/AdBreak.h"

#include "state/neighbours/Reports.h"

namespace game {

using engine::Json;

void AdBreak::Offer(InterAdEntrance entrance, AdPlace place) {
  Before(Ads::Get().TakeAdTurn(entrance), place, "main_game", [] {});
}

void AdBreak::Before(const Ads::Permission& permission, AdPlace place, std::string_view mode,
                     std::function<void()> then) {
  Reports& reports = Reports::Get();
  if (!permission.isAllowed) {
    reports.AdEvent(
        "Should_Not_Show_Interstitial_Ad",
        Json::Object({{"Entrance", NameOf(place)}, {"Reason", permission.reason}, {"Source", mode}}));
    return then();
  }
  reports.ShouldShowInterstitial(NameOf(place));
  if (!Ads::Get().IsAdReady()) return then();
  reports.AdEvent("Ready_Show_Interstitial_Ad", Json::Object({{"Entrance", NameOf(place)}}));
  Ads::Get().PlayAd(place, std::move(then));
}

}  // namespace game

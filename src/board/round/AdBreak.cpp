#include "board/round/AdBreak.h"

#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Json;

void AdBreak::Offer(InterAdEntrance entrance, AdPlace place) {
  Reports& reports = Reports::Get();
  Ads::Permission permission = Ads::Get().MayShowAd(entrance);
  if (!permission.isAllowed) {
    reports.AdEvent(
        "Should_Not_Show_Interstitial_Ad",
        Json::Object({{"Entrance", NameOf(place)}, {"Reason", permission.reason}, {"Source", "main_game"}}));
    return;
  }
  reports.ShouldShowInterstitial(NameOf(place));
  if (!Ads::Get().IsAdReady()) return;
  reports.AdEvent("Ready_Show_Interstitial_Ad", Json::Object({{"Entrance", NameOf(place)}}));
  Ads::Get().PlayAd(place, [] {});
}

}  // namespace game

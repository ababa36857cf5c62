#include "board/round/AdBreak.h"

#include "board/neighbours/RoundAds.h"
#include "board/neighbours/RoundReports.h"

namespace game {

using engine::Json;

void AdBreak::Offer(InterAdEntrance entrance, std::string_view place) {
  RoundReports& reports = RoundReports::Get();
  RoundAds::Permission permission = RoundAds::Get().ShouldShowAd(entrance);
  if (!permission.isAllowed) {
    reports.AdEvent(
        "Should_Not_Show_Interstitial_Ad",
        Json::Object({{"Entrance", place}, {"Reason", permission.reason}, {"Source", "main_game"}}));
    return;
  }
  reports.ShouldShowInterstitial(place);
  if (!RoundAds::Get().HaveInterstitialAd()) return;
  reports.AdEvent("Ready_Show_Interstitial_Ad", Json::Object({{"Entrance", place}}));
  RoundAds::Get().PlayInterstitialAd(place);
}

}  // namespace game

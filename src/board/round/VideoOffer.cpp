/*
 * Reports video offers and their acceptance; the shorter Shown fills in the profile's own count of
 * refusals.
 */
#include "board/round/VideoOffer.h"

#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Json;

void VideoOffer::Shown(std::string_view entrance) { Shown(entrance, PlayerProfile::RefusedVideos()); }

void VideoOffer::Shown(std::string_view entrance, int refusals) {
  Reports::Get().AdEvent("Reward_Video_Entrance",
                         Json::Object({{"Entrance", entrance}, {"NotClick", refusals}}));
}

bool VideoOffer::Accept(std::string_view entrance) {
  // Asked once and kept, so that the report and the returned value can't disagree if a video
  // becomes ready in between.
  bool isReady = Ads::Get().IsVideoReady();
  Reports::Get().AdEvent(isReady ? "Ready_Show_Reward_Video" : "Not_Ready_Show_Reward",
                         Json::Object({{"Entrance", entrance}}));
  return isReady;
}

}  // namespace game

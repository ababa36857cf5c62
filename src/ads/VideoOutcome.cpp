#include "ads/VideoOutcome.h"

#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Json;

void VideoOutcome::Note(VideoReward what, bool isRewarded) {
  RoundStatus& round = GameGlobals::Round;
  if (isRewarded) ++round.videos.watched;
  bool isFirst = what == VideoReward::GoldBlock;
  if (!isFirst && what != VideoReward::SecondGoldBlock) return;
  if (isRewarded) Reports::Get().TopicEvent("topic-8ewa4vwjj", isFirst ? "first_adend" : "second_adend");
  if (round.specials.goldUsed == 0 && (isFirst || isRewarded) && PlayerProfile::IsFirstGame())
    Reports::Get().Event("FirstGoldDidShow",
                         Json::Object({{"EliminateNum", round.clearedRows},
                                       {"RewardAdStatus", isRewarded ? "success" : "fail"}}));
}

}  // namespace game

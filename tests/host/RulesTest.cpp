#include "host/FreshHost.h"
#include "state/PlayerProfile.h"

using namespace game;

namespace {

struct Rules : FreshHost {};

}  // namespace

TEST_F(Rules, ThePlayerIsAskedForStarsAsTheTopicPlans) {
  RestartWithTopic("topic-8q3dtsb6x", R"({"popup_time":{"popup_time":{"rate_max_count":2,
      "first_popup_time":{"unit":"round_start","time":2,"day":[0]},
      "follow_up_popup_time":[{"unit":"laugh","time":1,"day_interval":[3],"mode":"one_time"}]}}})");
  PlayerProfile::Load();
  PlayerProfile::AddRateDayRound();
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::round_start));
  PlayerProfile::AddRateDayRound();
  EXPECT_TRUE(PlayerProfile::TakeRateTurn(PopupEntrance::round_start));
  PlayerProfile::RecordRateShown();
  SetTime("2026-06-27 07:00:00");
  PlayerProfile::AddRateLaugh();
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
  SetTime("2026-06-27 08:00:00");
  EXPECT_TRUE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
}

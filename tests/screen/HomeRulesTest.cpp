#include "screen/start/HomeRules.h"
#include "services/FreshServices.h"
#include "state/PlayerProfile.h"

namespace game {

using Home = FreshServices;

TEST_F(Home, OpensAfterSomeRoundsOrWithTheFirstMode) {
  phone.Set("jrypr-1anc2nuzr/menu_homepage_switch", R"({"homepage_switch":"on","show_time_version2.0":
      {"first_show_time":{"round_start":2},"quit_and_back":{"classic_quit":"homepage","event_quit":"homepage",
       "dc_quit":"homepage","minigame_quit":"homepage"}}})");
  PlayerProfile::AddTotalRound();
  EXPECT_FALSE(homeRules->OpensHome());
  PlayerProfile::AddJourneyLevelCount();
  EXPECT_TRUE(homeRules->OpensHome());
  EXPECT_TRUE(homeRules->LeadsOnlyHome());
  PlayerProfile::MarkJourneyGuided();
  EXPECT_FALSE(homeRules->LeadsOnlyHome("events"));
  EXPECT_EQ(homeRules->NextStart("classic"), "homepage");
  EXPECT_EQ(homeRules->NextStart(""), "homepage");
}

}  // namespace game

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "puppet/Puppet.h"

namespace game {

TEST(Testers, ReadHowHardAJourneysLevelIs) {
  Puppet puppet;
  puppet.Do("host isDebug true");
  for (std::string_view known :
       {R"(GUIDE {"step":9,"end":true})", "CUR_JOURNEY_ID 1", "JOURNEY_OPENED_FLAG 1", "JOURNEY_CUR_LEVEL 9",
        "JOURNEY_OPEN_TIMESTAMP 1799064000000", "JOURNEY_TOTAL_TIME 2592000000",
        "JOURNEY_CONTINUOUS_SUCCESS_COUNT 4"})
    puppet.Do(fmt::format("put {}", known));
  puppet.Do("clock 2027-01-05T10:00:00");
  puppet.Do("start");
  puppet.Do("scene JourneyScene");
  puppet.Do("wait 8");
  puppet.Do("tap tuning");
  EXPECT_NE(puppet.Do("tree lines").find("in a row: 4 won, 0 lost"), std::string::npos);
}

}  // namespace game

#include <gtest/gtest.h>

#include "puppet/Puppet.h"

namespace game {

// The round waits below the home page, whenever the player goes there.
TEST(HomePage, PlayLeadsIntoTheRoundAsItWasLeft) {
  Puppet puppet;
  puppet.Do(R"(put GUIDE {"step":0,"end":true})");
  puppet.Do("put SCORE_CUR 0");
  puppet.Do("put TOTAL_ROUND 1");
  puppet.Do("start");
  puppet.Do("wait 3");
  EXPECT_EQ(puppet.Do("state"), "InitEnd") << "nobody plays yet";
  puppet.Do("tap GreenBtn");
  puppet.Do("until Idle");
  std::string board = puppet.Do("board");

  puppet.Do("wait 0.5");
  puppet.Do("tap settings");
  puppet.Do("wait 0.5");
  puppet.Do("tap btnHome");
  puppet.Do("wait 0.5");
  puppet.Do("tap GreenBtn");
  puppet.Do("tap GreenBtn");  // in a hurry
  puppet.Do("wait 0.5");
  EXPECT_EQ(puppet.Do("state"), "Idle");
  EXPECT_EQ(puppet.Do("board"), board);
}

}  // namespace game

#include <gtest/gtest.h>

#include "puppet/Puppet.h"

namespace game {

TEST(TextFit, EveryScreenHasRoomForEveryLanguage) {
  Puppet puppet;
  puppet.Do("start");
  EXPECT_EQ(puppet.Do("texts all"), "");
}

}  // namespace game

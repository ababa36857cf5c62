#include "puppet/Player.h"

namespace game {

namespace {

bool IsSeen(std::string_view name) { return engine::Object::Find(name) != nullptr; }

}  // namespace

// The ad covers the end of the round; the result waits behind it, and comes once.
TEST(Ads, TheResultFollowsTheAd) {
  Player player({"host Application.AdConfig.PretendedNetworks true"});
  while (player.SlideCarelessly()) {
  }
  player.Do("wait 0.5");
  EXPECT_TRUE(IsSeen("AdCard(Clone)"));
  EXPECT_FALSE(IsSeen("GameOverDialog(Clone)"));
  player.Do("tap close");
  player.Do("wait 4");
  EXPECT_FALSE(IsSeen("AdCard(Clone)"));
  player.Do("tap btnAgain");
  player.Do("until Idle");
  EXPECT_FALSE(IsSeen("GameOverDialog(Clone)")) << "there was only one";
  EXPECT_TRUE(player.SlideWell());
}

}  // namespace game

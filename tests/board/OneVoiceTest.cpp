#include "board/round/OneVoice.h"

#include <gtest/gtest.h>

#include "board/RoundFixture.h"
#include "buses/Announce.h"
#include "state/PlayerProfile.h"

namespace game {

TEST_F(RoundFixture, OneThingARoundExplainsItself) {
  int interrupted = 0;
  On<BlockSpeaks>([&](const BlockSpeaks&) { ++interrupted; });
  EXPECT_TRUE(OneVoice::TakeTurn());
  EXPECT_FALSE(OneVoice::TakeTurn());
  OneVoice::Interrupt();
  EXPECT_EQ(interrupted, 1) << "a block doesn't wait";
  PlayerProfile::CountRound();
  OneVoice::Interrupt();
  EXPECT_FALSE(OneVoice::TakeTurn()) << "it has spoken for this round";
  PlayerProfile::CountRound();
  EXPECT_TRUE(OneVoice::TakeTurn());
}

}  // namespace game

#include "board/round/OneVoice.h"

#include "buses/Announce.h"
#include "state/PlayerProfile.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {
constexpr Stored<int> lastRound{"LAST_ROUND_WITH_EXPLANATION", Belongs::ToMainGame};
constexpr int never = -1;
}  // namespace

bool OneVoice::TakeTurn() {
  int round = PlayerProfile::TotalRound();
  if (lastRound.Get(never) == round) return false;
  lastRound.Set(round);
  return true;
}

void OneVoice::Interrupt() {
  TakeTurn();
  Announce(BlockSpeaks{});
}

}  // namespace game

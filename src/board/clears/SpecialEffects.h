#pragma once
#include <string_view>
#include <vector>

#include "base/Task.h"
#include "base/Vec.h"
#include "board/clears/BoardClears.h"

namespace game {

struct RoundStatus;

// What the special blocks of cleared rows do before the rows go: bronze cuts its neighbours, gold takes the
// most common colour with it, perhaps for a video, and then each flies to the goals of the level.
class SpecialEffects {
 public:
  // Bronze and gold act side by side. The task ends when the screen has shown both.
  engine::Task<> Play(std::vector<Block> specials, BoardClears::GoldClear& gold);
  engine::Task<> CollectBlocks(std::vector<Block> specials, std::vector<engine::Vec2> positions);
  bool HasShaken() const { return _hasShaken; }  // the phone vibrates for them

 private:
  bool _hasShaken = false;

  engine::Task<> BronzeBlocks(const std::vector<Block>& specials);
  engine::Task<> GoldBlocks(int goldPosition, BoardClears::GoldClear& gold);
  static bool AreFeltAtGoal(const std::vector<Block>& specials);
  static void LeaveGold(const PlayedRound& round);
  engine::Task<bool> ShowPreview(RoundStatus& counts, int goldPosition, std::vector<int> cells);
  static void RewardVideo(RoundStatus& counts, std::string_view earned);
  static bool DrawSecondOffer();  // by luck, and reported
};

}  // namespace game

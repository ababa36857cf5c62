#pragma once
#include <vector>

#include "canvas/Image.h"
#include "menus/level/LevelHeader.h"
#include "menus/level/LevelTarget.h"

namespace game {

// What stands above the board on the journey: the goal on a pad of its coast, the way to the map and a new
// try. A score or rows have a counter of their own.
class JourneyHeader : public LevelHeader {
 public:
  engine::Ref<engine::Image> pad;
  engine::Ref<LevelTarget> target;
  engine::Ref<engine::Object> collectTip, stoneTip;  // for who is new here
  Fields(counters, cover, pad, target, collectTip, stoneTip)

  void Created() override;
  void Destroyed() override;
  bool Operate(std::string_view operation, std::string_view argument) override;

  static void CountRound();  // once for each try, however it ended

 protected:
  void Leave() override;
  void Replay() override;
  void ShowGoal(const PlayedLevel& level) override;
  engine::Task<> Explain() override;

  virtual void GiveUp();  // to try it again
  virtual void CloseTips();
  // The player reads it, with these blocks before his eyes, until he taps.
  engine::Task<> ShowTip(engine::Object& tip, std::vector<int> cells);

 private:
  void ShowTarget();
  static void Lift(const std::vector<int>& cells, std::optional<int> order);
};

// The same above a board with few moves, which are counted here.
class SlidleHeader final : public JourneyHeader {
 public:
  engine::Ref<engine::Label> moves;
  engine::Ref<engine::Object> movesTip;
  Fields(counters, cover, pad, target, collectTip, stoneTip, moves, movesTip)

  void Created() override;

 protected:
  void ShowGoal(const PlayedLevel& level) override;
  engine::Task<> Explain() override;
  void GiveUp() override;
  void CloseTips() override;

 private:
  void ShowMoves(int left);
  void LetMovesAppear();
};

}  // namespace game

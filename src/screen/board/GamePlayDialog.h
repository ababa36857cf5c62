#pragma once
#include <vector>

#include "base/Answer.h"
#include "base/Fields.h"
#include "board/neighbours/BoardScreen.h"
#include "board/rules/Rules.h"
#include "controls/Button.h"
#include "motion/Ease.h"
#include "screen/board/BlockViews.h"

namespace game {

class EffectController;

// The board as the player sees it: one view for each block. It decides nothing. The round has already moved
// its blocks when it asks for something to be shown; the views follow, and the Answer that comes with each
// request goes back when the last movement has ended.
class GamePlayDialog : public BlockViews, public BoardScreen, public engine::Operator {
 public:
  engine::Ease easeEff = engine::Ease::OutSine;  // of a rise
  Fields(blockGroup, lights, easeEff)

  void Started() override;
  void Resumed() override;

  // --- what the round asks for ---
  virtual void StartGame(const Board* continued);
  void SplashAnimation(engine::Answer answer);
  void Move(const game::Move& move);
  void DownBlockItemsAnim(const std::vector<rules::Fall>& falls, engine::Answer answer);
  void AddBlockItems(const Row& row);
  void BlocksRise(engine::Answer answer);
  void ClearBlocksByLines(const std::vector<int>& lines, bool hasShaken, engine::Answer answer);
  void ClearBlocksByPos(const std::vector<int>& cells, bool hasShaken, engine::Answer answer);
  void ClearBlocks(const std::vector<int>& cells);  // nobody waits for these
  virtual void CheckDeadWarning();
  void TurnBoardGray(engine::Answer answer);   // from the top row down
  void TurnBlocksGray(engine::Answer answer);  // from the highest block down
  void ShowGameOverDialog();

  // An offer to rescue the board is over, and the player goes on: on the board as it was before, if the offer
  // has touched it. A gold block that has not been cleared then is plain.
  void MoveEnd(const game::Board* previous = nullptr, bool hasClearedGold = false);

  // --- BoardScreen ---
  engine::Vec2 GetSpecialStarPosition(int cell) override;
  bool HasBlockItem(int cell) override { return GetBlockItemByPosIndex(cell) != nullptr; }
  IBlockTouchHandler* GetBlockTouchHandler(int cell) override;
  bool IsCovered() override;
  void ShowClearTip(const game::Move& move, std::optional<int> gold) override;
  void RemoveAllBlockItemsGrayEff() override;
  void RollWave(const std::vector<int>& cells) override;
  void ShowToast(std::string_view text) override;
  void ShowRateDialog() override;
  void CloseRescueOffer() override;

  // The buttons above the board.
  bool Operate(std::string_view operation, std::string_view argument) override;

 private:
  static constexpr int columns = Board::columns;
  EffectController& Effects() const;
  engine::Task<> OpenFirstScreen();
  void ClearOne(BlockItem& item, engine::Answer answer, float late = 0);
  void Settle(BlockItem& item);
  float LandingIn(int row) const;  // where the light of a full row begins, seen from the board's middle
  bool HasLanded(const BlockItem& item) const;
  void PlayClearSound();
  void ClearBlockVibrator(bool hasShaken);
  void RoundOverVibrator();
  void TurnGray(int highestRow, engine::Answer answer);

  std::vector<int> _landed;  // cells of the blocks that slid or fell last
  int _falling = 0;          // so many are on their way
};

}  // namespace game

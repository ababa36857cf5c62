#pragma once
#include <array>
#include <memory>
#include <vector>

#include "app/pools/ObjectPool.h"
#include "base/Answer.h"
#include "base/Fields.h"
#include "board/neighbours/BoardScreen.h"
#include "board/rules/Rules.h"
#include "canvas/Button.h"
#include "motion/Ease.h"
#include "scene/Component.h"

namespace game {

class BlockItem;
class DragLights;
class EffectController;

// The board as the player sees it: one view for each block. It decides nothing. The round has already moved
// its blocks when it asks for something to be shown; the views follow, and the Answer that comes with each
// request goes back when the last movement has ended.
class GamePlayDialog : public engine::Component, public BoardScreen, public engine::Operator {
 public:
  engine::Ref<engine::Object> blockGroup;  // holds the blocks, with 0, 0 in the board's middle
  engine::Ref<DragLights> lights;
  engine::Ease easeEff = engine::Ease::OutSine;  // of a rise
  Fields(blockGroup, lights, easeEff)

  void Created() override;
  void Started() override;
  void EachFrame(double seconds) override;
  void Resumed() override;

  // --- what the round asks for ---
  void StartGame(const Board* continued);
  void SplashAnimation(engine::Answer answer);
  void Move(const game::Move& move);
  void DownBlockItemsAnim(const std::vector<rules::Fall>& falls, engine::Answer answer);
  void AddBlockItems(const Row& row);
  void BlocksRise(engine::Answer answer);
  void ClearBlocksByLines(const std::vector<int>& lines, bool hasShaken, engine::Answer answer);
  void ClearBlocksByPos(const std::vector<int>& cells, bool hasShaken, engine::Answer answer);
  void ClearBlocks(const std::vector<int>& cells);  // nobody waits for these
  void CheckDeadWarning();
  void ShowGameOverEff(engine::Answer answer);      // the whole board turns grey, from the top
  void ShowGameOverGrayEff(engine::Answer answer);  // only where blocks are
  void ShowSecondChanceDialog(bool isOffered);
  void ShowGameOverDialog();

  // --- block views ---
  BlockItem* GetBlockItemByPosIndex(int cell) const;
  BlockItem* CreateBlockItem(const Block& block);
  void CreateBlocks(std::span<const Block> blocks);
  void RestBlocks(const Board& board);  // all views anew
  void RemoveBlockItemByIndex(int cell, bool fades);
  void RemoveBlockItem(BlockItem& item);
  void RemoveAllBlockItems();
  void ShowChangedBlocks();
  void ShowBoardAsItIs();
  void ChangeBlockType(const Block& block);
  void MoveEnd();                  // a rescue is over, and the player goes on
  float GetTopBlocksPosY() const;  // in screen pixels; 0 when the board is empty
  engine::Object* GetSelfMono() { return &Owner(); }

  // --- BoardScreen ---
  engine::Vec2 GetSpecialStarPosition(int cell) override;
  bool HasBlockItem(int cell) override { return GetBlockItemByPosIndex(cell) != nullptr; }
  IBlockTouchHandler* GetBlockTouchHandler(int cell) override;
  void ShowClearTip(const game::Move& move) override;
  void RemoveAllBlockItemsGrayEff() override;

  // The buttons above the board.
  bool Operate(std::string_view operation, std::string_view argument) override;

 private:
  static constexpr int rows = Board::rows, columns = Board::columns;
  engine::Ref<BlockItem>& Slot(int cell) { return _items[static_cast<size_t>(cell)]; }
  void MoveSlot(BlockItem& item, int from, int to);
  EffectController& Effects() const;
  void ClearOne(BlockItem& item, engine::Answer answer);
  void PlayClearSound();
  void ClearBlockVibrator(bool hasShaken);
  void RoundOverVibrator();
  void TurnGray(int highestRow, engine::Answer answer);

  std::array<engine::Ref<BlockItem>, Board::cells> _items;
  std::unique_ptr<ObjectPool> _blocks;
  bool _hasSlid = false;
};

}  // namespace game

#pragma once
#include <array>
#include <map>
#include <memory>
#include <span>

#include "app/pools/ObjectPool.h"
#include "board/rules/Board.h"
#include "scene/Component.h"

namespace game {

class BlockItem;
class DragLights;

// The views of the blocks, each found at the cell of its block's left end. They are used again and again.
class BlockViews : public engine::Component {
 public:
  engine::Ref<engine::Object> blockGroup;  // holds the blocks, with 0, 0 in the board's middle
  engine::Ref<DragLights> lights;

  void Created() override;

  BlockItem* GetBlockItemByPosIndex(int cell) const;
  BlockItem* CreateBlockItem(const Block& block);
  void CreateBlocks(std::span<const Block> blocks);
  void ShowAnew(const Board& board);  // all blocks get new views
  // Only the rows from this one up have views. Those of a high stack come when they are about to be seen.
  void ShowFrom(int row);
  void RemoveBlockItemAt(int cell);
  // It turns to light, `late` seconds from now.
  void ClearBlockItem(BlockItem& item, float late = 0, bool hasLanded = false);
  void RemoveAllBlockItems();
  void FadeAllBlockItems();  // the round is over
  void ChangeBlockType(const Block& block);
  void ChangePlaces(const std::map<int, int>& cells);  // from each to its new one; the blocks don't move yet
  bool ShowChangedBlocks();                            // true when one was shown wrongly
  void ShowBoardAsItIs();

  // Where things are on the screen, in pixels.
  float GetTopBlocksPosY() const;  // 0 when the board is empty
  float BlockSceneHeight() const;  // of one row

 protected:
  void MoveSlot(BlockItem& item, int from, int to);
  virtual void Laid(BlockItem& /*item*/) {}  // where its block is
  int LowestRow() const { return _lowestRow; }

 private:
  void PutAway(BlockItem& item);
  engine::Ref<BlockItem>& Slot(int cell) { return _items[static_cast<size_t>(cell)]; }

  static constexpr int mostCells = Board::mostRows * Board::columns;
  std::array<engine::Ref<BlockItem>, mostCells> _items;
  std::unique_ptr<ObjectPool> _blocks;
  int _lowestRow = 0;
};

}  // namespace game

#pragma once
#include <array>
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
  void RestBlocks(const Board& board);  // all views anew
  void RemoveBlockItemByIndex(int cell, bool fades);
  void RemoveBlockItem(BlockItem& item);
  void RemoveAllBlockItems();
  void ChangeBlockType(const Block& block);
  void ShowChangedBlocks();
  void ShowBoardAsItIs();
  float GetTopBlocksPosY() const;  // in screen pixels; 0 when the board is empty

 protected:
  void MoveSlot(BlockItem& item, int from, int to);

 private:
  engine::Ref<BlockItem>& Slot(int cell) { return _items[static_cast<size_t>(cell)]; }

  std::array<engine::Ref<BlockItem>, Board::cells> _items;
  std::unique_ptr<ObjectPool> _blocks;
};

}  // namespace game

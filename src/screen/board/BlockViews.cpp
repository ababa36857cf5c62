#include "screen/board/BlockViews.h"

#include <algorithm>
#include <utility>

#include "assets/Mistakes.h"
#include "base/Log.h"
#include "board/model/CurrentBoard.h"
#include "board/round/MoveHints.h"
#include "canvas/Stage.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/board/DragLights.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"

namespace game {

using namespace engine;

namespace {

constexpr int blocksMadeAhead = 20;
constexpr float clearSeconds = 0.3f;

}  // namespace

void BlockViews::Created() {
  if (!blockGroup) blockGroup = Owner();
  _blocks = std::make_unique<ObjectPool>();
  _blocks->CreateObject(Templates::Find("BlockItem"), blocksMadeAhead);
}

BlockItem* BlockViews::GetBlockItemByPosIndex(int cell) const {
  return cell >= 0 && cell < mostCells ? _items[static_cast<size_t>(cell)].Get() : nullptr;
}

BlockItem* BlockViews::CreateBlockItem(const Block& block) {
  // A damaged record must not cost the player his board.
  if (block.length < 1 || block.length > Block::longest || !CurrentBoard::GetBoard().IsOnBoard(block.pos)) {
    LogHelper::LogError("a block that fits on no board was skipped", engine::ToJson(block).Text());
    return nullptr;
  }
  if (Board::RowOf(block.pos) < _lowestRow) return nullptr;
  Object* object = _blocks->Get();
  BlockItem* item = object ? object->Get<BlockItem>() : nullptr;
  if (object && !item) Mistakes::Tell("BlockItem.xml: expected a <BlockItem/> in it");
  if (!item) return nullptr;
  Tweens::Stop(*object);
  object->MoveTo(blockGroup.Get());
  object->SetPosition(CurrentBoard::CellPosition(block.pos));
  object->alpha = 1;
  object->takesTouches = true;
  item->UpdateUi(block, lights.Get());
  Slot(block.pos) = item;
  Laid(*item);
  return item;
}

void BlockViews::ShowFrom(int row) {
  for (int cell = std::exchange(_lowestRow, row) * Board::columns; cell-- > row * Board::columns;) {
    const Block* block = CurrentBoard::GetBlockAt(cell);
    if (block && !GetBlockItemByPosIndex(cell)) CreateBlockItem(*block);
  }
}

void BlockViews::CreateBlocks(std::span<const Block> blocks) {
  for (size_t i = blocks.size(); i-- > 0;)
    if (blocks[i].IsThere()) CreateBlockItem(blocks[i]);
}

void BlockViews::ShowAnew(const Board& board) {
  RemoveAllBlockItems();
  CreateBlocks(board.Blocks());
}

void BlockViews::PutAway(BlockItem& item) {
  Tweens::Stop(item.Owner());
  _blocks->Put(&item.Owner());
}

void BlockViews::RemoveBlockItemAt(int cell) {
  BlockItem* item = GetBlockItemByPosIndex(cell);
  if (!item) return;
  Slot(cell) = nullptr;
  PutAway(*item);
}

void BlockViews::ClearBlockItem(BlockItem& item, float late, bool hasLanded) {
  Slot(item.GetPosIndex()) = nullptr;
  item.Owner().takesTouches = false;
  item.Owner().ToFront();
  item.Shine(late, hasLanded);
  Start(Tween::Row(&item.Owner()).Wait(late + clearSeconds).Call([this, gone = &item] { PutAway(*gone); }));
}

void BlockViews::RemoveAllBlockItems() {
  MoveHints::Instance().WaitAnew();
  for (int cell = 0; cell < mostCells; ++cell) RemoveBlockItemAt(cell);
}

void BlockViews::FadeAllBlockItems() {
  if (std::ranges::any_of(_items, [](auto& item) { return item && item->Owner().IsVisible(); }))
    Stage::Dissolve();
  RemoveAllBlockItems();
}

void BlockViews::ChangeBlockType(const Block& block) {
  if (!CurrentBoard::GetBoard().IsOnBoard(block.pos)) return;
  RemoveBlockItemAt(block.pos);
  CreateBlockItem(block);
}

void BlockViews::ChangePlaces(const std::map<int, int>& cells) {
  std::array<Ref<BlockItem>, mostCells> before = std::exchange(_items, {});
  for (int cell = 0; cell < mostCells; ++cell) {
    BlockItem* item = before[static_cast<size_t>(cell)].Get();
    if (!item) continue;
    auto place = cells.find(cell);
    int to = place == cells.end() ? cell : place->second;
    Slot(to) = item;
    item->SetCell(to);
  }
}

// What was cut, frozen or turned to stone gets a view that shows it.
bool BlockViews::ShowChangedBlocks() {
  bool hasChanged = false;
  for (const Block& block : CurrentBoard::GetBlocks()) {
    if (!block.IsThere() || Board::RowOf(block.pos) < _lowestRow) continue;
    BlockItem* item = GetBlockItemByPosIndex(block.pos);
    bool isSame = item && item->GetLength() == block.length && item->GetData().color == block.color &&
                  item->GetSpecial() == block.special;
    if (isSame) {
      item->ShowFrost();
    } else {
      ChangeBlockType(block);
      hasChanged = true;
    }
  }
  return hasChanged;
}

// At rest the player sees exactly what lies on the board, whatever happened on the way.
void BlockViews::ShowBoardAsItIs() {
  bool isWrong = false;
  for (int cell = 0; cell < mostCells; ++cell) {
    if (CurrentBoard::HasBlockAt(cell) || !GetBlockItemByPosIndex(cell)) continue;
    RemoveBlockItemAt(cell);
    isWrong = true;
  }
  isWrong |= ShowChangedBlocks();
  if (isWrong) engine::Log::Error("The player saw another board than the one that he plays on");
}

float BlockViews::GetTopBlocksPosY() const {
  for (int cell = mostCells; cell-- > 0;)
    if (BlockItem* item = GetBlockItemByPosIndex(cell)) return item->Owner().ScreenPosition().y;
  return 0;
}

float BlockViews::BlockSceneHeight() const {
  return blockGroup->ToScreen().d * static_cast<float>(GameGlobals::CellHeight);
}

void BlockViews::MoveSlot(BlockItem& item, int from, int to) {
  Slot(from) = nullptr;
  Slot(to) = item;
  item.SetCell(to);
}

}  // namespace game

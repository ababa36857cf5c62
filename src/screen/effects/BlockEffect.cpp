#include "screen/effects/BlockEffect.h"

#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"

namespace game {

GamePlayDialog& BlockEffect::Board() const { return *Owner().Get<GamePlayDialog>(); }
BlockItem* BlockEffect::BlockAt(int cell) const { return Board().GetBlockItemByPosIndex(cell); }

engine::Vec2 BlockEffect::MiddleOf(const BlockItem& item) {
  return item.Owner().Position() + item.Owner().Size() / 2;
}

void BlockEffect::Play(BlockItem& item, std::string_view clip) {
  if (item.moves) item.moves->Play(clip);
}

void BlockEffect::Calm(BlockItem& item) {
  if (!item.moves) return;
  std::string_view clip = item.moves->Playing();
  if (clip == "charged" || clip == "struck") item.moves->Play("rest");
}

}  // namespace game

#include "board/Requests.h"
#include "motion/Tween.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/EffectPool.h"
#include "services/audio/ManagerAudio.h"
#include "state/records/SpecialKind.h"

namespace game {

using namespace engine;

namespace {

constexpr float answerSeconds = 0.2f, hardenSeconds = 0.8f;
constexpr float dustSeconds = 1.2f, crackSeconds = 0.35f;

// Blocks turn to stone under a cloud of dust. When a stone is cleared, it cracks before it breaks.
class Stones : public BlockEffect {
 public:
  void Show(const TurnToStone& stones, Answer answer) {
    if (stones.cells.empty()) return;
    ManagerAudio::PlaySound("toStone");
    for (int cell : stones.cells)
      if (BlockItem* item = BlockAt(cell)) Harden(*item);
    Stage().After(answerSeconds, [answer] {});
  }

  void Show(const ClearRows& clear) {
    for (int row : clear.rows)
      for (int cell = row * game::Board::columns; cell < (row + 1) * game::Board::columns; ++cell)
        Crack(cell);
  }
  void Show(const ClearCells& clear) {
    for (int cell : clear.cells) Crack(cell);
  }

 private:
  void Harden(BlockItem& item) {
    item.ChangeSpecialType(SpecialKind::Stone);  // from now on it can't be pushed
    if (Stage().effGroup) _dust.TakeFor(dustSeconds, *Stage().effGroup, MiddleOf(item));
    if (!item.cover) return;
    Object& cover = item.cover->Owner();
    item.cover->SetSprite(fmt::format("block/stone-{}", item.GetLength()));
    cover.alpha = 0;
    cover.Show();
    Start(Tween::Fade(cover, 1, hardenSeconds));
    Stage().After(hardenSeconds, [this, item = Ref(&item)] {
      if (item && item->Owner().IsVisible() && item->GetSpecial() == SpecialKind::Stone)
        item->UpdateUi(Block(item->GetData()), Board().lights.Get());
    });
  }

  void Crack(int cell) {
    BlockItem* item = BlockAt(cell);
    if (item && item->GetData().IsStone() && Stage().effGroup)
      _cracks.TakeFor(crackSeconds, *Stage().effGroup, MiddleOf(*item));
  }

  EffectPool _dust{"ToStoneEff"}, _cracks{"StoneCrackEff"};
};

const Shows<Stones, TurnToStone, ClearRows, ClearCells> shows;

}  // namespace

}  // namespace game

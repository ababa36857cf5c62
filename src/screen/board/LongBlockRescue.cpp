#include "screen/board/LongBlockRescue.h"

#include <algorithm>

#include "board/model/CurrentBoard.h"
#include "board/round/BoardRescue.h"
#include "motion/Tween.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/ClearEffects.h"
#include "screen/effects/ClearTip.h"
#include "screen/effects/EffectController.h"
#include "screen/effects/ReadyRowEffects.h"
#include "screen/effects/RescueEffects.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float swollen = 1.3f, swellSeconds = 0.1f, shrinkSeconds = 0.15f;

}  // namespace

GamePlayDialog& LongBlockRescue::View() const { return *Owner().Get<GamePlayDialog>(); }
EffectController& LongBlockRescue::Effects() const { return Owner().GetOrAdd<EffectController>(); }

void LongBlockRescue::Offer() {
  if (Effects().Get<ClearTip>().IsShowing() || !BoardRescue::MayBeOffered()) return;
  _chosen = View().GetBlockItemByPosIndex(CurrentBoard::FindSplittableLongBlock());
  if (!_chosen) return;
  auto& effects = Effects().Get<RescueEffects>();
  if (!effects.IsOffering()) ++GameGlobals::Round.rescues.badge.shown;
  effects.ShowOffer(*_chosen);
}

void LongBlockRescue::OneBlockEarned(bool isRewarded) {
  if (!isRewarded) return;
  BoardRescue::BreakOneBlock();
  Effects().Get<ReadyRowEffects>().Freeze();
  if (_chosen && CurrentBoard::FindSplittableLongBlock() >= 0) BreakChosen();
}

void LongBlockRescue::BreakChosen() {
  constexpr float delay = 0.1f, hold = 0.8f;
  Effects().Get<RescueEffects>().Darken();
  Swell(*_chosen, delay, hold);
  Start(Tween::Row(&_chosen->Owner())
            .Wait(delay + swellSeconds + hold + shrinkSeconds)
            .Call([this] {
              Effects().Get<RescueEffects>().ShakeBoard();
              Effects().Get<RescueEffects>().Lighten();
              Replace(*_chosen, CurrentBoard::SplitIntoUnits(_chosen->GetPosIndex()));
              _chosen = nullptr;
              GoOnAfter(delay);
            })
            .Unscaled());
}

// One after the other the long blocks swell, and break nearly at once.
void LongBlockRescue::AllBlocksEarned(bool isRewarded) {
  if (!isRewarded) return;
  BoardRescue::SplitAllBlocks();
  Effects().Get<ReadyRowEffects>().Freeze();
  CurrentBoard::Split split = CurrentBoard::SplitLongBlocks();
  // From the top row down, each from left to right.
  std::ranges::sort(split.cells, [](int a, int b) {
    return CurrentBoard::RowOf(a) == CurrentBoard::RowOf(b) ? a < b
                                                            : CurrentBoard::RowOf(a) > CurrentBoard::RowOf(b);
  });
  if (!split.cells.empty()) Effects().Get<RescueEffects>().Darken();
  int number = 0;
  float last = 0;
  for (int cell : split.cells) {
    BlockItem* item = View().GetBlockItemByPosIndex(cell);
    if (!item) continue;
    ++number;
    float delay = 0.05f * static_cast<float>(number) + 0.1f;
    float hold = std::max(0.f, 0.7f - 0.06f * static_cast<float>(number));
    Swell(*item, delay, hold);
    std::vector<Block> pieces;
    std::ranges::copy_if(split.pieces, std::back_inserter(pieces), [&](const Block& piece) {
      return piece.pos >= cell && piece.pos < cell + item->GetLength();
    });
    last = delay + swellSeconds + hold + shrinkSeconds;
    Start(Tween::Row(&item->Owner())
              .Wait(last)
              .Call([this, item, pieces, shakes = number % 3 == 1] {
                if (shakes) Effects().Get<RescueEffects>().ShakeBoard();
                Effects().Get<RescueEffects>().Lighten();
                Replace(*item, pieces);
              })
              .Unscaled());
  }
  GoOnAfter(last + 0.5f);
}

void LongBlockRescue::Swell(BlockItem& item, float delay, float hold) {
  item.Highlight();
  if (Effects().effGroup) item.Owner().MoveTo(Effects().effGroup.Get());  // out of the dark
  if (!item.img) return;
  Object& bar = item.img->Owner();
  Start(Tween::Row(&bar)
            .Wait(delay)
            .Next(Tween::Scale(bar, swollen, swellSeconds))
            .Wait(hold)
            .Next(Tween::Scale(bar, 1, shrinkSeconds))
            .Unscaled());
}

void LongBlockRescue::Replace(BlockItem& item, const std::vector<Block>& pieces) {
  Effects().Get<ClearEffects>().BurstBlock(item, {});
  View().ClearBlockItem(item);
  for (const Block& piece : pieces) View().CreateBlockItem(piece);
}

void LongBlockRescue::GoOnAfter(float seconds) {
  Start(Tween::Row(&Owner()).Wait(seconds).Call([this] { View().MoveEnd(); }).Unscaled());
}

}  // namespace game

#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "motion/Tween.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/EffectPool.h"
#include "services/audio/ManagerAudio.h"
#include "services/phone/ManagerVibrator.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float flightSeconds = 0.2f, sawSeconds = 0.3f;  // to a block, and through it
constexpr float lightSeconds = 0.9f;
constexpr float gap = 8, springSeconds = 0.1f, apartSeconds = 1, returnSeconds = 0.2f;
constexpr float selectDelay = 0.7f;

// A bronze block cuts those above and below it: it charges, a light flies to each and saws through, and the
// halves spring apart for a moment.
class BronzeCuts : public BlockEffect {
 public:
  void Show(const CutByBronze& cuts, Answer answer) {
    bool isSeen = false;
    for (const auto& [bronze, pairs] : cuts.pairs) {
      BlockItem* from = BlockAt(bronze);
      if (!from) continue;
      Play(*from, "charged");
      for (auto [cell, second] : pairs) isSeen |= SendLight(MiddleOf(*from), cell, second);
    }
    if (!isSeen) return PutPieces(cuts.newBlocks);
    ManagerAudio::PlaySound("thunder");
    Stage().After(flightSeconds + sawSeconds, [this, cuts] {
      PutPieces(cuts.newBlocks);
      for (const auto& [bronze, pairs] : cuts.pairs)
        for (auto [cell, second] : pairs) Part(cell, second);
      Vibrate();
    });
    Stage().After(CutByBronze::seconds, [this, cuts, answer] {
      for (const auto& [bronze, pairs] : cuts.pairs)
        if (BlockItem* item = BlockAt(bronze)) Calm(*item);
    });
  }

 private:
  // False when there is nothing to cut.
  bool SendLight(Vec2 from, int cell, int second) {
    BlockItem* item = BlockAt(cell);
    if (!item || (!CurrentBoard::HasBlockAt(cell) && !CurrentBoard::HasBlockAt(second))) return false;
    Object* light = Stage().effGroup ? _lights.TakeFor(lightSeconds, *Stage().effGroup, from) : nullptr;
    if (!light) return false;
    Vec2 seam = CurrentBoard::CellPosition(second) + Vec2{0, static_cast<float>(GameGlobals::CellHeight) / 2};
    Start(Tween::Move(*light, seam, flightSeconds));
    Stage().After(flightSeconds, [item = Ref(item)] {
      if (item && item->Owner().IsVisible()) Play(*item, "sawn");
    });
    return true;
  }

  void PutPieces(const std::vector<Block>& pieces) {
    for (const Block& piece : pieces) Board().ChangeBlockType(piece);
  }

  void Part(int first, int second) {
    for (auto [cell, way] : {std::pair(first, -gap), std::pair(second, gap)}) {
      BlockItem* item = BlockAt(cell);
      if (!item) continue;
      Object& half = item->Owner();
      float home = CurrentBoard::CellPosition(cell).x;
      Start(Tween::Row(&half)
                .Next(Tween::MoveX(half, home + way, springSeconds).With(Ease::OutBack))
                .Call([item = Ref(item)] {
                  if (item) Play(*item, "bob");
                })
                .Wait(apartSeconds)
                .Next(Tween::MoveX(half, home, returnSeconds).With(Ease::InOutSine))
                .Call([item = Ref(item)] {
                  if (item) Play(*item, "flash");
                }));
    }
  }

  void Vibrate() {
    ManagerVibrator::Instance().VibratorStart(eVibratorMode::special_blue_split);
    ++GameGlobals::Round.vibrations.bronzeSplit;
    Stage().After(selectDelay, [] {
      ManagerVibrator::Instance().VibratorStart(eVibratorMode::special_blue_select);
      ++GameGlobals::Round.vibrations.bronzeChosen;
    });
  }

  EffectPool _lights{"BronzeCutEff", 2};
};

const Shows<BronzeCuts, CutByBronze> shows;

}  // namespace

}  // namespace game

#include "screen/effects/Gleams.h"

#include "base/Clock.h"
#include "board/model/CurrentBoard.h"
#include "board/rules/Board.h"
#include "motion/Animator.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float sparkSeconds = 1, pauseSeconds = 5, stagger = 0.12f;
constexpr float answerSeconds = 0.2f, lightSeconds = 1.5f;
constexpr int lights = 4;

const Shows<Gleams, AddRow, LightUp> shows;

}  // namespace

void Gleams::Sweep(BlockItem& item) {
  Object* gleam = item.Owner().FindBelow("gleam");
  if (!gleam) return;
  gleam->Show();
  gleam->Part<Animator>().Play("sweep", [gleam = Ref(gleam)] {
    if (gleam) gleam->Hide();
  });
}

// The row is still below the board; it gleams when it has risen.
void Gleams::Show(const AddRow& next) {
  Stage().After(GameGlobals::RiseDuration, [this, next] {
    for (const Block& block : next.row) {
      BlockItem* item = block.IsPlain() ? nullptr : BlockAt(block.pos);
      if (!item || !item->IsSpecial()) continue;
      Sweep(*item);
      if (Stage().effGroup) _sparks.TakeFor(sparkSeconds, *Stage().effGroup, MiddleOf(*item));
    }
  });
}

Task<> Gleams::GleamNowAndThen() {
  for (;;) {
    co_await Seconds(pauseSeconds);
    for (int cell = 0; cell < CurrentBoard::GetBoard().Cells(); ++cell) {
      BlockItem* item = BlockAt(cell);
      if (!item || !item->plate || !item->plate->Owner().IsShown()) continue;
      Sweep(*item);
      co_await Seconds(stagger);
    }
  }
}

void Gleams::Show(const LightUp& blocks, Answer answer) {
  StopLight();
  _light = Run(Light(blocks.cells));
  Stage().After(answerSeconds, [answer] {});
}

Task<> Gleams::Light(std::vector<int> cells) {
  for (int i = 0; i < lights; ++i) {
    for (int cell : cells)
      if (BlockItem* item = BlockAt(cell)) Sweep(*item);
    co_await Seconds(lightSeconds);
  }
}

void Gleams::StopLight() { Stop(_light); }

}  // namespace game

#include "screen/effects/ScoreEffects.h"

#include <fmt/format.h>

#include <algorithm>

#include "board/BoardModel.h"
#include "canvas/Label.h"
#include "motion/Animator.h"
#include "screen/effects/DigitRow.h"
#include "screen/effects/EffectStage.h"

namespace game {

using namespace engine;

namespace {

constexpr float comboDelay = 0.5f, scoreDelay = 0.3f;  // after the clear has begun
constexpr float shownSeconds = 1.5f;
constexpr float comboHeight = 260, scoreHeight = 60;  // above the highest block
constexpr std::string_view comboText = "110004";

// A combo of two earns the first of these words; five and more the last.
constexpr std::string_view praises[] = {"110051", "110052", "110053", "110054"};
constexpr int firstPraise = 2;

}  // namespace

// Nothing is written over blocks as long as there is room above them.
Vec2 ScoreEffects::AboveBlocks(float height) {
  constexpr float highest = 440;
  float top = BoardModel::CellPosition(BoardModel::StackHeight() * Board::columns).y;
  return {0, std::min(top + height, highest)};
}

void ScoreEffects::ShowCombo(int combo) {
  _stage.After(comboDelay, [this, combo] {
    if (!_stage.effGroup) return;
    Object* effect = _combos.TakeFor(shownSeconds, *_stage.effGroup, AboveBlocks(comboHeight));
    if (!effect) return;
    int rank = std::min(combo - firstPraise, static_cast<int>(std::size(praises)) - 1);
    if (Object* count = effect->FindBelow("text"))
      count->Get<Label>()->SayWords(comboText, {{"0", std::to_string(combo)}});
    if (Object* praise = effect->FindBelow("praise")) {
      praise->Show(rank >= 0);
      if (rank >= 0) praise->Get<Label>()->SayWords(praises[rank]);
    }
    if (auto animator = effect->Get<Animator>())
      animator->Play(fmt::format("comboEff{}", std::max(rank + 1, 1)));
  });
}

void ScoreEffects::ShowScore(int score, int frozen, Answer answer) {
  _stage.After(scoreDelay, [this, score, frozen, answer] {
    if (!_stage.effGroup) return;
    Object* effect = _scores.TakeFor(shownSeconds, *_stage.effGroup, AboveBlocks(scoreHeight));
    if (!effect) return;
    std::string number = fmt::format("+{}", score);
    if (frozen > 0) number += fmt::format(" x{}", int64_t{1} << std::min(frozen, 30));
    if (auto digits = effect->GetBelow<DigitRow>()) digits->Show(number);
    if (auto animator = effect->Get<Animator>()) animator->Play("scoreEff1");
    _stage.After(shownSeconds, [answer] {});
  });
}

}  // namespace game

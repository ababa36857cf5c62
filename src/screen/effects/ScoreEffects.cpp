#include "screen/effects/ScoreEffects.h"

#include <fmt/format.h>

#include <algorithm>

#include "board/BoardModel.h"
#include "canvas/Label.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "screen/effects/DigitRow.h"
#include "screen/effects/EffectStage.h"
#include "services/phone/ManagerVibrator.h"

namespace game {

using namespace engine;

namespace {

constexpr float comboDelay = 0.5f, scoreDelay = 0.3f;  // after the clear has begun
constexpr float shownSeconds = 1.5f;
// Above the highest block, with room for the row that is about to rise; but never out of the board.
constexpr float comboHeight = 430, scoreHeight = 160;
constexpr float highestCombo = 440, highestScore = 200;
constexpr std::string_view comboText = "110004";

// A combo of two earns the first of these, five and more the last. Words and looks go by the same name.
constexpr std::string_view praises[] = {"combo-nice", "combo-lovely", "combo-splendid", "combo-radiant"};
constexpr int firstPraised = 2, greatest = 5;
constexpr float bounce = 6, bounceSeconds = 0.09f;

}  // namespace

Vec2 ScoreEffects::AboveBlocks(float height, float highest) {
  float top = BoardModel::CellPosition(BoardModel::StackHeight() * Board::columns).y;
  return {0, std::min(top + height, highest)};
}

void ScoreEffects::ShowCombo(int combo) {
  _stage.After(comboDelay, [this, combo] {
    if (!_stage.effGroup) return;
    Object* effect = _combos.TakeFor(shownSeconds, *_stage.effGroup, AboveBlocks(comboHeight, highestCombo));
    if (!effect) return;
    int rank = std::clamp(combo, 1, greatest);
    if (Object* count = effect->Child("word/text"))
      count->Get<Label>()->SayWords(comboText, {{"0", std::to_string(combo)}});
    if (Object* praise = effect->Child("word/praise"); praise && rank >= firstPraised) {
      Label& label = *praise->Get<Label>();
      label.style = praises[rank - firstPraised];
      label.SayWords(label.style);
    }
    if (auto animator = effect->Get<Animator>()) animator->Play(fmt::format("comboEff{}", rank));
    if (rank == greatest) Celebrate();
  });
}

// The whole board jumps for joy.
void ScoreEffects::Celebrate() {
  Object& board = _stage.Owner();
  float rest = board.Position().y;
  Start(Tween::Row(&board)
            .Next(Tween::MoveY(board, rest + bounce, bounceSeconds).With(Ease::OutQuad))
            .Next(Tween::MoveY(board, rest, bounceSeconds * 2).With(Ease::OutBounce)));
  ManagerVibrator::Instance().VibratorStart(eVibratorMode::combo);
}

void ScoreEffects::ShowScore(int score, int frozen, Answer answer) {
  _stage.After(scoreDelay, [this, score, frozen, answer] {
    if (!_stage.effGroup) return;
    Object* effect = _scores.TakeFor(shownSeconds, *_stage.effGroup, AboveBlocks(scoreHeight, highestScore));
    if (!effect) return;
    std::string number = fmt::format("+{}", score);
    if (frozen > 0) number += fmt::format(" x{}", int64_t{1} << std::min(frozen, 30));
    if (auto digits = effect->GetBelow<DigitRow>()) digits->Show(number);
    if (auto animator = effect->Get<Animator>()) animator->Play("scoreEff1");
    _stage.After(shownSeconds, [answer] {});
  });
}

}  // namespace game

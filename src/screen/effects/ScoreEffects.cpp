#include "screen/effects/ScoreEffects.h"

#include <fmt/format.h>

#include <algorithm>

#include "board/BoardModel.h"
#include "canvas/Label.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/effects/DigitRow.h"
#include "screen/effects/EffectStage.h"
#include "services/phone/ManagerVibrator.h"

namespace game {

using namespace engine;

namespace {

constexpr float comboDelay = 0.5f, scoreDelay = 0.3f;  // after the clear has begun
constexpr float shownSeconds = 1.5f;                   // the round waits so long for the score
// Above the highest block, with room for the row that is about to rise; but never out of the board.
constexpr float comboHeight = 430, scoreHeight = 160;
constexpr float highestCombo = 440, highestScore = 200;
constexpr std::string_view comboText = "110004";

// For a combo of one, two and so on; the last is for all greater ones. Words and looks go by the same name.
constexpr std::string_view praises[] = {"combo-good", "combo-nice", "combo-lovely", "combo-splendid",
                                        "combo-radiant"};
constexpr int firstCounted = 2, firstWithSparks = 3, firstWithRays = 4, greatest = 5;
constexpr float bounce = 6, bounceSeconds = 0.09f;

}  // namespace

Vec2 ScoreEffects::AboveBlocks(float height, float highest) {
  float top = BoardModel::CellPosition(BoardModel::StackHeight() * Board::columns).y;
  return {0, std::min(top + height, highest)};
}

Object* ScoreEffects::Banner(Ref<Object>& banner, std::string_view address, Vec2 at) {
  if (!banner && Stage().effGroup) banner = Object::Make(Templates::Find(address), Stage().effGroup.Get());
  if (banner) banner->SetPosition(at);
  return banner.Get();
}

void ScoreEffects::ShowCombo(int combo) {
  Stage().After(comboDelay, [this, combo, at = AboveBlocks(comboHeight, highestCombo)] {
    Object* banner = Banner(_combo, "Prefabs_Scene3/ComboEff", at);
    if (!banner) return;
    int rank = std::clamp(combo, 1, greatest);
    auto& praise = banner->Part<Label>("word/praise");
    praise.style = praises[rank - 1];
    praise.SayWords(praise.style);
    auto& count = banner->Part<Label>("word/text");
    count.Owner().Show(rank >= firstCounted);
    count.SayWords(comboText, {{"0", std::to_string(combo)}});
    banner->Part("pearls").Show(rank >= firstCounted);
    banner->Part("sparks").Show(rank >= firstWithSparks);
    banner->Part("rays").Show(rank >= firstWithRays);

    Stage().Celebrate(*banner);
    banner->Part<Animator>().Play("comboEff1", [banner] { banner->Hide(); });
    if (rank == greatest) Celebrate();
  });
}

// The whole board jumps for joy.
void ScoreEffects::Celebrate() {
  if (std::exchange(_jumps, true)) return;
  Object& board = Owner();
  float rest = board.Position().y;
  Start(Tween::Row(&board)
            .Next(Tween::MoveY(board, rest + bounce, bounceSeconds).With(Ease::OutQuad))
            .Next(Tween::MoveY(board, rest, bounceSeconds * 2).With(Ease::OutBounce))
            .Then([this] { _jumps = false; }));
  ManagerVibrator::Instance().VibratorStart(eVibratorMode::combo);
}

void ScoreEffects::ShowScore(int score, int frozen, Answer answer) {
  Stage().After(scoreDelay, [this, score, frozen, answer, at = AboveBlocks(scoreHeight, highestScore)] {
    if (_combo) _combo->Hide();  // for the clear before this one
    Object* banner = Banner(_score, "Prefabs_Scene3/ScoreEff", at);
    if (!banner) return;
    std::string number = fmt::format("+{}", score);
    if (frozen > 0) number += fmt::format(" x{}", int64_t{1} << std::min(frozen, 30));
    if (auto digits = banner->GetBelow<DigitRow>()) digits->Show(number);
    banner->ToFront();
    banner->Show();
    banner->Part<Animator>().Play("scoreEff1", [banner] { banner->Hide(); });
    Stage().After(shownSeconds, [answer] {});
  });
}

}  // namespace game

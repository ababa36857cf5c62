#include "screen/effects/ScoreEffects.h"

#include <fmt/format.h>

#include <algorithm>

#include "board/model/CurrentBoard.h"
#include "canvas/Label.h"
#include "motion/Animator.h"
#include "motion/Emitter.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/effects/ClearEffects.h"
#include "screen/effects/EffectStage.h"
#include "services/audio/ManagerAudio.h"
#include "services/phone/ManagerVibrator.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float comboDelay = 0.5f, scoreDelay = 0.3f;  // after the clear has begun
constexpr float shownSeconds = 1.5f;                   // the round waits so long for the score
constexpr float appearSeconds = 0.08f;                 // in which a word of praise comes out of nothing
// Above the highest block, with room for the row that is about to rise; but never out of the board.
constexpr float comboHeight = 430, highestCombo = 440;
constexpr std::string_view comboText = "110004";

// For a combo of one, two and so on; the last is for all greater ones. Words and looks go by the same name.
constexpr std::string_view praises[] = {"combo-good", "combo-nice", "combo-lovely", "combo-splendid",
                                        "combo-radiant"};
constexpr int firstCounted = 2, firstWithSparks = 3, firstWithRays = 4, greatest = 5;
constexpr float jump = 6;  // of the whole board, for the greatest

}  // namespace

Vec2 ScoreEffects::AboveBlocks() {
  float top = CurrentBoard::CellPosition(CurrentBoard::StackHeight() * Board::columns).y;
  return {0, std::min(top + comboHeight, highestCombo)};
}

Object* ScoreEffects::Banner(Ref<Object>& banner, std::string_view address, Vec2 at) {
  if (!banner && Stage().effGroup) banner = Object::Make(Templates::Find(address), Stage().effGroup.Get());
  if (banner) banner->SetPosition(at);
  return banner.Get();
}

void ScoreEffects::ShowCombo(int combo) {
  Stage().After(comboDelay, [this, combo, at = AboveBlocks()] {
    // A greater word takes the place of the one that still stands there.
    bool growsOn = _combo && _combo->IsShown();
    Vec2 place = growsOn ? Vec2{0, std::max(at.y, _combo->Position().y)} : at;
    Object* banner = Banner(_combo, "Prefabs_Scene3/ComboEff", place);
    if (!banner) return;
    int rank = std::clamp(combo, 1, greatest);
    auto& praise = banner->Part<Label>("word/praise");
    praise.style = praises[rank - 1];
    praise.SayWords(praise.style);
    auto& count = banner->Part<Label>("word/text");
    count.Owner().Show(rank >= firstCounted);
    count.SayWords(comboText, {{"0", std::to_string(combo)}});
    banner->Part("pearls").Show(rank >= firstCounted);
    banner->Part<Emitter>("pearls").extent.x = praise.TextSize().x / 2;  // a line as wide as the word
    banner->Part("sparks").Show(rank >= firstWithSparks);
    banner->Part("rays").Show(rank >= firstWithRays);

    Stage().Celebrate(*banner);
    auto& moves = banner->Part<Animator>();
    moves.Play("comboEff1", [banner] { banner->Hide(); });
    if (growsOn) moves.Animate(appearSeconds);
    ManagerAudio::PlaySound(fmt::format("praise_{}", rank));
    if (rank < greatest) return;
    Stage().Bounce(jump);
    ++GameGlobals::Round.vibrations.combos;
    ManagerVibrator::Instance().VibratorStart(eVibratorMode::combo);
  });
}

void ScoreEffects::ShowScore(int score, int frozen, Answer answer) {
  Stage().After(scoreDelay, [this, score, frozen, answer] {
    Object* banner = Banner(_score, "Prefabs_Scene3/ScoreEff", {});
    if (!banner) return;
    std::string number = fmt::format("+{}", score);
    if (frozen > 0) number += fmt::format(" x{}", int64_t{1} << std::min(frozen, 30));
    auto& label = banner->Part<Label>("number");
    label.Say(number);
    banner->SetPosition(BesideClearedRow(label.TextSize().x));
    banner->ToFront();
    banner->Show();
    banner->alpha = 1;
    banner->place.scale = {1, 1};
    Tweens::Stop(*banner);
    banner->Part<Animator>().Play("scoreEff1");
    FlyToScore(*banner);
    Stage().After(shownSeconds, [answer] {});
  });
}

// Inside the frame, at its edge, where it hides least; at the free end if there is one.
Vec2 ScoreEffects::BesideClearedRow(float width) const {
  constexpr float edge = 452;
  int first = Stage().Get<ClearEffects>().ClearedRow() * Board::columns;
  const Board& board = CurrentBoard::GetBoard();
  bool isAtLeft = board.IsFree(first) && !board.IsFree(first + Board::columns - 1);
  float height = CurrentBoard::CellPosition(first).y + static_cast<float>(GameGlobals::CellHeight) / 2;
  return {(edge - width / 2) * (isAtLeft ? -1.f : 1.f), height};
}

// What was won goes where it is counted, and is there when the counting ends: up along the board's edge, so
// that it crosses neither blocks nor words.
void ScoreEffects::FlyToScore(Object& number) {
  constexpr float rest = 0.28f, flight = 0.38f, small = 0.6f;
  Object* score = Stage().topUI ? Stage().topUI->FindBelow("textNormal") : nullptr;
  Vec2 from = number.Position(), corner{from.x, 560};
  Vec2 goal = score ? Stage().effGroup->FromScreen(score->ScreenPosition()) : from + Vec2{0, 200};
  Start(
      Tween::Row(&number)
          .Wait(rest)
          .Next(
              Tween::Along(number, Path::Bezier({from, corner, corner, goal}), flight).With(Ease::InOutSine))
          .Beside(Tween::Scale(number, small, flight).With(Ease::InQuad))
          .Call([number = Ref(&number), score = Ref(score)] {
            number->Hide();
            if (score) Swell(*score);
          }));
}

void ScoreEffects::Swell(Object& score) {
  constexpr float larger = 1.08f, seconds = 0.08f;
  Start(Tween::Row(&score)
            .Next(Tween::Scale(score, larger, seconds).With(Ease::OutQuad))
            .Next(Tween::Scale(score, 1, seconds * 2).With(Ease::OutQuad)));
}

}  // namespace game

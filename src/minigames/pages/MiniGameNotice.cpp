#include "minigames/pages/MiniGameNotice.h"

#include <cmath>
#include <utility>

#include "base/Clock.h"
#include "base/Random.h"
#include "motion/Tween.h"
#include "services/dialogs/ManagerDialog.h"

using engine::Object;
using engine::Tween;

namespace game {

namespace {

constexpr float fadeSeconds = 1, gatherSeconds = 0.5f, flySeconds = 0.5f, largestTurn = 10;
constexpr double pause = 0.05;  // between two cards

// There they are.
void Pulse(const engine::Ref<Object>& button) {
  constexpr float beat = 0.05f;
  if (!button) return;
  Start(Tween::Row(button.Get())
            .Next(Tween::Scale(*button, 1.2f, beat))
            .Next(Tween::Scale(*button, 0.8f, beat))
            .Times(5)
            .Then([button] {
              if (button) button->place.scale = {1, 1};
            }));
}

}  // namespace

void CardRow::EachFrame(double seconds) {
  auto length = static_cast<float>(Owner().ChildCount()) * step;
  if (length <= 0) return;
  _gone = std::fmod(_gone + velocity * static_cast<float>(seconds) + length, length);
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    float x = std::fmod(static_cast<float>(i) * step + _gone, length) - length / 2;
    Owner().ChildAt(i)->SetPosition({x, 0});
  }
}

bool MiniGameNotice::Operate(std::string_view operation, std::string_view argument) {
  if (operation != "close") return NamedDialog::Operate(operation, argument);
  if (!std::exchange(_isLeaving, true)) Run(Leave());
  return true;
}

std::vector<engine::Ref<Object>> MiniGameNotice::Gather() {
  std::vector<engine::Ref<Object>> cards;
  for (auto& row : rows->Children()) {
    row->Part<CardRow>().SwitchOn(false);
    engine::Vec2 middle = row->FromScreen(rows->ScreenPosition());
    for (auto& card : row->Children()) {
      cards.emplace_back(card.get());
      Start(Tween::Move(*card, middle, gatherSeconds));
      Start(Tween::Turn(*card, static_cast<float>(engine::Random::OfBeauty().Real(-largestTurn, largestTurn)),
                        gatherSeconds));
    }
  }
  return cards;
}

engine::Task<> MiniGameNotice::Leave() {
  Start(Tween::Fade(*background, 0, fadeSeconds));
  std::vector<engine::Ref<Object>> cards = Gather();
  co_await engine::Seconds(gatherSeconds);
  engine::Ref<Object> button(Object::FindTagged("MainSettings"));
  for (size_t left = cards.size(); button && left > 0; --left) {
    co_await engine::Seconds(pause);
    Object& card = *cards[left - 1];
    Start(Tween::Move(card, card.Parent()->FromScreen(button->ScreenPosition()), flySeconds));
    bool isFirst = left == cards.size();
    Start(Tween::Scale(card, 0, flySeconds).Then([button, isFirst] {
      if (isFirst) Pulse(button);
    }));
  }
  co_await engine::Seconds(flySeconds);
  Close();
}

}  // namespace game

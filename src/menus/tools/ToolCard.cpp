#include "menus/tools/ToolCard.h"

#include <fmt/format.h>

#include "board/tools/Tool.h"
#include "motion/Tween.h"

namespace game {

using namespace engine;

void ToolCard::Show(const Tool& tool, bool isLeft) {
  title->SayWords(tool.title);
  text->SayWords(tool.text);
  count->Say(isLeft ? "1" : "0");
  count->Owner().Parent()->Show(isLeft);
  icon->SetSprite(tool.name == "bomber" ? "tool/bomb" : fmt::format("tool/{}", tool.name));
  get->argument = tool.name;
  get->Owner().Show(isLeft);
  getOff->Show(!isLeft);
}

bool ToolCard::Operate(std::string_view operation, std::string_view) {
  if (operation == "turn") Turn();
  return operation == "turn" || _isTurning;  // nothing is chosen by accident
}

void ToolCard::Turn() {
  constexpr float halfTurn = 0.3f;
  if (std::exchange(_isTurning, true)) return;
  Object &seen = front->IsShown() ? *front : *back, &hidden = front->IsShown() ? *back : *front;
  hidden.place.scale = {0, 1};
  Start(Tween::Row(&Owner())
            .Next(Tween::Scale(seen, Vec2{0, 1}, halfTurn).With(Ease::InSine))
            .Call([&seen, &hidden] {
              seen.Hide();
              hidden.Show();
            })
            .Next(Tween::Scale(hidden, Vec2{1, 1}, halfTurn).With(Ease::OutSine))
            .Call([this, &seen] {
              seen.place.scale = {1, 1};
              _isTurning = false;
            }));
}

}  // namespace game

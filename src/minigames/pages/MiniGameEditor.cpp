#include "minigames/pages/MiniGameEditor.h"

#include <fmt/format.h>

#include <array>
#include <vector>

#include "app/Tools.h"
#include "modes/minigames/MiniGameHub.h"
#include "modes/minigames/MiniGameTrials.h"
#include "scene/Template.h"
#include "state/MiniGameFacts.h"

using engine::Object;
using engine::TextField;

namespace game {

// As it is written there.
struct MiniGameEditor::Line {
  std::array<std::string, 5> texts;

  static Line Of(const LeverNumbers::Speeds& stretch, const LeverNumbers::Speed& range) {
    Line line;
    for (size_t i = 0; i < 2 && stretch.time.size() == 2; ++i)
      line.texts[i] = fmt::format("{:g}", stretch.time[i]);
    for (size_t i = 0; i < 2 && range.rows.size() == 2; ++i)
      line.texts[2 + i] = fmt::to_string(range.rows[i]);
    line.texts[4] = fmt::format("{:g}", range.speed);
    return line;
  }
  LeverNumbers::Speeds Read() const {
    return {{Tools::ParseFloat(texts[0]), Tools::ParseFloat(texts[1])},
            {{{Tools::ParseInt(texts[2]), Tools::ParseInt(texts[3])}, Tools::ParseFloat(texts[4])}}};
  }
};

void MiniGameEditor::Opened(std::string_view game) {
  _game = MiniGameNamed(game).value_or(everyMiniGame.front());
  const MiniGameTrials::Trial& trial = MiniGameTrials::Instance().Of(_game);
  title->SayWords(FactsOf(_game).title);
  isOn->Set(trial.isOn);
  stamina->SetText(fmt::format("{:g}", trial.numbers.staminaSeconds));
  recovery->SetText(fmt::format("{:g}", trial.numbers.recoverySeconds));
  stack->SetText(trial.stack);
  while (lines->ChildCount() > 0) lines->ChildAt(0)->Destroy();
  for (const LeverNumbers::Speeds& stretch : trial.numbers.speeds)
    for (const LeverNumbers::Speed& range : stretch.speeds) AddLine(Line::Of(stretch, range));
}

void MiniGameEditor::AddLine(const Line& line) {
  Object* made = Object::Make(engine::Templates::Find("MiniGameEditorLine"), lines.Get());
  for (size_t i = 0; made && i < line.texts.size(); ++i)
    made->Part<TextField>(fmt::to_string(i)).SetText(line.texts[i]);
}

// A line whose time or rows end before they begin is left out.
void MiniGameEditor::Confirm() {
  MiniGameTrials::Trial trial{.isOn = isOn->on, .stack = stack->Text()};
  trial.numbers.staminaSeconds = static_cast<float>(Tools::ParseInt(stamina->Text()));
  trial.numbers.recoverySeconds = static_cast<float>(Tools::ParseInt(recovery->Text()));
  if (FactsOf(_game).isWalk) trial.numbers.walkSeconds = trial.numbers.staminaSeconds;
  for (auto& written : lines->Children()) {
    Line line;
    for (size_t i = 0; i < line.texts.size(); ++i)
      line.texts[i] = written->Part<TextField>(fmt::to_string(i)).Text();
    LeverNumbers::Speeds stretch = line.Read();
    const std::vector<float>& time = stretch.time;
    const std::vector<int>& rows = stretch.speeds[0].rows;
    if (time[0] < time[1] && rows[0] < rows[1]) trial.numbers.speeds.push_back(stretch);
  }
  MiniGameTrials::Instance().Of(_game) = trial;
}

bool MiniGameEditor::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "game") {
    Opened(argument);
  } else if (operation == "line") {
    AddLine({});
  } else if (operation == "confirm") {
    Confirm();
    Close();
  } else if (operation == "unlock") {
    MiniGameUnlocks::SetStatus(_game, MiniGameStatus::Unlocked);
  } else {
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

}  // namespace game

#pragma once
#include <string_view>

#include "canvas/Label.h"
#include "controls/Switch.h"
#include "controls/TextField.h"
#include "services/dialogs/NamedDialog.h"
#include "state/neighbours/MiniGames.h"

namespace game {

// For testers: other numbers for a mini game with a lever, and a way to open any of them. Each line is a
// speed at which the world sinks, with the part of the time and the rows above the goal for which it holds.
class MiniGameEditor : public NamedDialog {
 public:
  engine::Ref<engine::Label> title;
  engine::Ref<engine::Switch> isOn;
  engine::Ref<engine::TextField> stamina, recovery, stack;
  engine::Ref<engine::Object> lines;
  Fields(title, isOn, stamina, recovery, stack, lines)

  void Opened(std::string_view game);
  // "game" with its name, "line" for one more, "confirm", "unlock"
  bool Operate(std::string_view operation, std::string_view argument) override;

 private:
  struct Line;
  void AddLine(const Line& line);
  void Confirm();

  MiniGameType _game = MiniGameType::None;
};

}  // namespace game

#pragma once
#include <string>
#include <vector>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

struct MiniGameSkillDescriptionData;

// How a mini game is played, in pictures. There is one under each game's name ("MiniGameIntroDialogLaser").
// It stays until it has sprung open, so that a tap on the way into the game doesn't send it off unseen.
class MiniGameIntroDialog : public NamedDialog {
 public:
  engine::Ref<engine::Label> title, onText;
  engine::Ref<engine::Image> first, second;
  Fields(title, onText, first, second)

  void Opened();
  bool Operate(std::string_view operation, std::string_view argument) override;
};

// No mini game is open yet: what opens the first one.
class MiniGameLockDialog : public NamedDialog {
 public:
  engine::Ref<engine::Label> needed;
  Fields(needed)

  void Opened();
};

// What the coming level brings, line after line: its blocks, and what is harder than before. It opens before
// the round, whenever the level has such a text.
class MiniGameSkillDescription : public NamedDialog {
 public:
  engine::Ref<engine::Label> title;
  engine::Ref<engine::Object> lines, endless, tapToContinue;
  Fields(title, lines, endless, tapToContinue)

  void Opened();

 private:
  engine::Task<> Tell(MiniGameSkillDescriptionData level);
};

}  // namespace game

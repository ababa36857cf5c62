#include "menus/level/LevelOverDialog.h"

#include "board/modes/GameMode.h"
#include "services/audio/ManagerAudio.h"

namespace game {

void LevelOverDialog::Opened(std::string_view word) {
  bool isLost = word == "lost", isLesson = !isLost && GameMode::Current().IsLesson();
  fail->Show(isLost);
  guideCompleted->Show(isLesson);
  wellDone->Show(!isLost && !isLesson);
  if (!isLost) ManagerAudio::PlaySound("sound_dc_welldone");
}

}  // namespace game

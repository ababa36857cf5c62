#pragma once
#include <string_view>

#include "services/dialogs/NamedDialog.h"

namespace game {

// A word over the empty board when a level is over: well done, or not this time.
class LevelOverDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> wellDone, guideCompleted, fail;
  Fields(wellDone, guideCompleted, fail)

  void Opened(std::string_view word);  // "lost", or "" for a level that was won
};

}  // namespace game

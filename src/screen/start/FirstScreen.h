#pragma once
#include <string>
#include <string_view>

#include "base/Task.h"

namespace game {

// What the player sees first when the main board opens: the home page over it, the board itself, or the mode
// that he left the game in. Coming back from another mode, he finds the page from which he went there.
class FirstScreen {
 public:
  static void Choose();

 private:
  static std::string_view ChooseAfterStart();
  static void ReportStart(std::string_view shown);
  static void IntroduceModes();
  static engine::Task<> OpenJourneySoon();
  static bool ReopenWhatWasLeft();
};

}  // namespace game

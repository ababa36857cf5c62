#pragma once
#include <string>

#include "base/Task.h"
#include "scene/Component.h"

namespace game {

// The player held the app's icon and chose where to go. The phone is asked whenever the game comes to the
// front; the screen opens as soon as the first round stands.
class ShortcutsManager : public engine::Component {
 public:
  void Created() override;
  void Started() override { Resumed(); }
  void Resumed() override;

 private:
  static engine::Task<> DealWithShortCut(std::string action);
};

}  // namespace game

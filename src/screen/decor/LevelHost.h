#pragma once
#include <string_view>

#include "base/Task.h"
#include "scene/Component.h"

namespace game {

// Kip above a level with a goal. He watches the player, thinks now and then, laughs at a great combo and
// cheers at the end.
class LevelHost : public engine::Component {
 public:
  void Watch();
  void Laugh();  // then goes on watching
  void Cheer();  // then rests

 private:
  engine::Task<> ThinkSoon();
  void Play(std::string_view animation, void (LevelHost::*then)());
  void Rest();
  void GoOnWatching();
  int _thinking = 0;
};

}  // namespace game

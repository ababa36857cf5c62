#pragma once
#include "base/Task.h"

namespace game {

// When the game opens without a connection, the remote configuration may want the player to know: it says for
// each reason whether a dialog tells him.
class ConnectionCheck {
 public:
  static void Begin();  // does nothing unless it is switched on

 private:
  static engine::Task<> Check();
  static void TellIsOffline();
};

}  // namespace game

#pragma once
#include <map>
#include <string>

#include "base/Task.h"
#include "buses/Message.h"
#include "scene/Component.h"

namespace game {

// What else the player hears of while he plays on the main board: another mode that waits, a game that has
// arrived, where hints are switched on, and a question for new players.
class BoardWays : public engine::Component {
 public:
  void Started() override;

 private:
  void IntroduceHints() const;
  static void GameArrived(const std::map<std::string, std::string>& download);
  static engine::Task<> TellOfMiniGames();
};

}  // namespace game

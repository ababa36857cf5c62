#pragma once
#include <map>
#include <string>

#include "buses/Request.h"

namespace game {

// The best score that the player is after, before the round begins. On a channel of its own, with texts as in
// every message about scores.
struct ShowBestScoreGoal {
  static constexpr Wire wire{GameMessage::BestScoreBoardStart, GameMessage::BestScoreBoardStart,
                             GameCommand::Channel, "BestScoreBoardEnd", ""};
  std::map<std::string, std::string> texts;  // type, score
};

// The player has beaten one, and the next takes its place.
struct ShowBeatenBest {
  static constexpr Wire wire{GameMessage::BestScoreEffectShowStart, GameMessage::BestScoreEffectShowStart,
                             GameCommand::Channel, "IdleEffectEnd", ""};
  std::map<std::string, std::string> texts;  // effectType, targetType, score
};

}  // namespace game

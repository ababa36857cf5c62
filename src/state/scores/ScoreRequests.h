#pragma once
#include "buses/Request.h"
#include "state/scores/ScoreInfo.h"

namespace game {

// What the screen is told about the score. Each has a channel of its own.
constexpr Wire ScoreWire(std::string_view name, std::string_view answer = "") {
  return {name, name, GameCommand::Channel, answer, ""};
}

struct ResetScore {  // a new round begins
  static constexpr Wire wire = ScoreWire("ResetScoreUi");
  BestGoal goal;
};
struct ShowScore {
  static constexpr Wire wire = ScoreWire("UpdateScoreUiStart");
  int score = 0;
  BestGoal goal;  // of a round that goes on
  // The player has just scored.
  bool isCountedUp = false;
  bool isNewBest = false;         // he has passed the best of all time
  bool isFirstAboveBest = false;  // and sees it for the first time
};

// Before the round begins.
struct ShowBestScoreGoal {
  static constexpr Wire wire = ScoreWire(GameMessage::BestScoreBoardStart, "BestScoreBoardEnd");
  BestGoal goal;
};
// The player has beaten one, and the next takes its place.
struct ShowBeatenBest {
  static constexpr Wire wire = ScoreWire(GameMessage::BestScoreEffectShowStart, "IdleEffectEnd");
  BestScoreType beaten = BestScoreType::None;
  BestGoal next;
};

}  // namespace game

#pragma once
#include <string>

#include "base/Fields.h"
#include "base/Task.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// Whether the game makes something of the player's daily, weekly ... bests.
struct BestScoreRules {
  bool isOn = false;
  int group = 0;              // of players, in an experiment
  double maxGapToTarget = 0;  // how far above the last round's score a goal may lie, as a share of the goal
  std::string bannerPlace;    // "coldstart_1st_round", "daily_1st_round" or "all"
  Fields(isOn, group, maxGapToTarget, bannerPlace)
};

// What the board and the guide know about the round and its player.
class RoundRules : public Neighbour<RoundRules> {
 public:
  virtual engine::Task<> Load() { co_return; }  // at the start; fails by throwing and may be tried again
  virtual int UnitScoreFor(int /*score*/) { return 1; }  // what one cleared cell is worth at that score
  virtual BestScoreRules BestScores() { return {}; }
  virtual int HistoryRoundCount() { return 10; }  // how many rounds make a player's average
  virtual void GradePlayer() {}                   // works out how well the player plays, from the profile

  virtual std::string TutorialVersion() { return ""; }
  virtual bool ShouldShowGuide(int /*tip*/) { return true; }
  virtual bool IsLastGuideStep(int /*step*/) { return false; }
  virtual int GuideStepOffset() { return 0; }       // steps that the guide counts apart
  virtual bool HasScriptedRows() { return false; }  // the guide decides what comes next
  virtual bool IsLostRoundLeft() { return false; }  // its result waits, and no new one has begun
  virtual void RecordFromHere() {}  // the guide is over: the round's record begins with this board
};

}  // namespace game

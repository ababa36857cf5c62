#pragma once
#include <string>
#include <vector>

#include "app/Singleton.h"
#include "base/Answer.h"
#include "base/Task.h"
#include "board/round/SecondChanceRules.h"

namespace game {

struct PlayedRound;
struct RoundStatus;

// When the stack has reached the top, the player may be offered to go on: for a video the highest rows are
// swept away. The configuration says how often, and how near to the best score or the level's goal the player
// must be.
class SecondChanceController : public Singleton<SecondChanceController> {
 public:
  void Init();  // what holds in the mode that is played

  // All blocks turn grey, then comes the offer. The task ends with it, when rows have been swept away or not.
  engine::Task<> Offer();
  static constexpr std::string_view offerName = "continue";  // in the reports
  // What the player does with the offer; refusals are counted until one is taken.
  void TakeOffer();
  void RefuseOffer();
  std::string AdEntrance() const;  // the reports' name for it, in this kind of game
  // The player has been rewarded; it is over when the rows are gone.
  void SecondChance(engine::Answer over);

  int GetCountDownSeconds() const { return _rules.countdown.seconds; }
  bool IsAutoClose() const { return _rules.countdown.closes; }

 private:
  using Rows = std::vector<std::vector<int>>;  // the cells of each row, from the top

  SecondChanceRules _rules;

  bool DecideOffer(const PlayedRound& round);
  bool DecideSwitch() const;
  void CountUse(RoundStatus& counts);
  Rows RowsToClear() const;
  Rows BeginSweep();
  static engine::Task<> Sweep(Rows rows, engine::Answer over = {});
};

}  // namespace game

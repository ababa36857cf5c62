#pragma once
#include <vector>

#include "base/DateTime.h"
#include "state/store/StoredValue.h"

namespace game {

// How hard the next try will be. Each day has a row of difficulty scripts: who fails after he has come far
// walks on in it. Many failures or wins in a row ask for a script of their own.
class DailyRhythm {
 public:
  void Load();

  // --- how a try ends ---
  void Won();
  void Lost();
  void TryAgain() { _isTryingAgain = true; }             // after a loss
  void Restart() { _isRestarting = true; }               // before the end
  void Leave(bool hasComeFar);                           // for the calendar
  void FirstLevelFollows() { _failures.SetAndSave(0); }  // the lesson is over

  // --- the next one begins ---
  struct Try {
    engine::DateTime day;
    bool isNewDay = false;  // another than the last one played
    bool isLesson = false;
    int days = 0;             // on which the player has played so far, with this one
    bool hadComeFar = false;  // in the last try
  };
  int ChooseScript(const Try& next);
  void TryBegins() { _isTryingAgain = _isRestarting = false; }

 private:
  void BeginDay(engine::DateTime day);
  bool WalksOn(bool hadComeFar);
  void CountFailure();

  StoredTable<std::vector<int>> _scripts{"CUR_FUUU_LIST"};
  StoredValue<int> _place{"CUR_FUUU_INDEX"};
  StoredValue<int> _isFixedStored{"DAILY_SPECIAL_FUUU_LIST_FLAG"};
  StoredValue<int> _failures{"CONTINUOUS_FAIL_COUNT"}, _wins{"CONTINUOUS_SUCCESS_COUNT"};
  bool _isFixed = false;  // walked to its end and not round and round
  bool _isTryingAgain = false, _isRestarting = false;
};

}  // namespace game

#pragma once
#include <functional>
#include <vector>

#include "app/Singleton.h"
#include "modes/journey/JourneyHardness.h"
#include "modes/journey/PlayedJourneyLevel.h"
#include "state/neighbours/Ads.h"
#include "state/store/StoredValue.h"

namespace game {

// Where an ad may come between two screens.
enum class JourneyAdMoment { LevelEnd, Replay, LevelLeft };

// Hints that the player has already had.
struct GoalTips {
  bool IsCollectShowed = false, IsStoneShowed = false, IsSlidleShowed = false;
  Fields(IsCollectShowed, IsStoneShowed, IsSlidleShowed)
};

// A round at a level of the journey's map. What a won level brings is stored in one step, so that no gift is
// lost or given twice.
class JourneyRound final : public Singleton<JourneyRound> {
 public:
  JourneyHardness hardness;
  PlayedJourneyLevel played;  // also the board between two levels
  StoredTable<GoalTips> tips{"JourneyGuideTip"};
  bool isGoalShown = true;  // the level has told what it asks for

  void Load();
  void DayBegins() { _hasPlayedToday.Set(0); }

  bool Begin(int level, bool isReplay);   // from 0; false when its record is damaged
  bool IsGoalRead() const;                // and the dialog that told it is closed
  int Starts() const { return _starts; }  // of this level
  void Won();
  void Lost();
  void GivenUp();  // to try it again
  // Also of a board between two levels:
  void CountDay();  // the player plays today
  void TellStart();
  void TellRules(bool isWon) const;
  // Whether an ad may come now. It then counts as shown: the pause before the next one begins.
  static Ads::Permission TakeAdTurn(JourneyAdMoment moment, bool isWon);
  // An ad when one is due; `over` is called in any case.
  static void ShowAd(JourneyAdMoment moment, bool isWon, std::function<void()> over);

  int DaysPlayed() const { return _daysPlayed; }
  int LevelsWon() const { return _won; }
  int JourneysPlayed() { return static_cast<int>(_active.Get().size()); }

 private:
  void CountStart();

  StoredValue<int> _entered{"JOURNEY_ENTER_LEVEL"}, _starts{"JourneyCurLevelStartTimes"};
  StoredValue<int> _won{"JourneyTotalNumOfGameWin"};
  StoredValue<int> _hasPlayedToday{"HasPlayJourneyLevel"}, _daysPlayed{"PlayJourneyDays"};
  StoredTable<std::vector<int>> _active{"JourneyActiveIdList"};  // journeys that the player has begun
};

}  // namespace game

#pragma once
#include <map>
#include <string>
#include <vector>

#include "board/content/EventLevels.h"
#include "state/neighbours/AssetBundles.h"
#include "state/store/StoredValue.h"

namespace game {

// Levels of another game between the journey's own: a board with few moves ("slidle") or a mini game
// ("rescue"). Which ones come, and where, is decided when the journey opens. Whoever gets to one plays it
// before going on, or skips it after some failures; then it stays on the map and can still be won.
//
// They are counted from 1, in the order in which they stand on the map.
class InsertedLevels {
 public:
  enum class State { Ahead, Waiting, Won, Skipped };

  void Load();

  // --- a journey opens ---
  void Plan(int journey, int levelCount);
  AssetBundles::Groups GamesOf(int journey);  // what they need on the phone
  void ChooseGames(int journey);              // those stay, whatever is planned later
  static bool MayStand();                     // in any journey, by now

  // --- where they stand ---
  const std::vector<int>& Places() { return _places.Get(); }  // the journey's own level before each of them
  const JourneyMultiGameLevelData* Find(int id);
  bool IsMiniGame(int id);
  State StateOf(int id);
  bool IsWaiting(int id);
  int Waiting();  // the one that comes before the journey's next level; 0 when there is none

  // --- the player ---
  void Passed(int level);  // one of the journey's own
  void SetState(int id, State state);
  void SkipBefore(int level);  // what the player has neither won nor skipped
  int Current() const { return _current; }
  void Choose(int id);
  void Begin();  // the next journey will go on behind the current one
  void CountAttempt();
  void CountFailure();  // or a new try
  int Attempts();
  bool MaySkip(int id);
  // A skipped one that the player has tried again from the map, and won since this was last asked; else 0.
  int TakeMadeUpFor();

 private:
  struct Record {
    bool IsMustPlay = false;
    InsertedLevels::State State = InsertedLevels::State::Ahead;
    int FailedCount = 0, PlayCount = 0;
    Fields(IsMustPlay, State, FailedCount, PlayCount)
  };
  struct Layout {
    std::vector<int> places;
    std::map<int, JourneyMultiGameLevelData> levels;
  };
  Layout LayOut(int levelCount);  // as the next journey would have them
  const JourneyMultiGameLevelData* Read(const std::string& type, int entry);
  Record* RecordOf(int id);

  StoredTable<std::map<int, Record>> _records{"MultiGamePlayStateKey"};
  StoredTable<std::vector<int>> _places{"InsertLevelIdKey"};
  StoredTable<std::map<int, JourneyMultiGameLevelData>> _levels{"JourneyMultiGameLevelDataKey"};
  StoredTable<AssetBundles::Groups> _gamesOfFirst{"Journey1MultiGameNameListKey"};
  // The entry of each type's files with which the next journey begins.
  StoredValue<int> _nextSlidle{"JourneySlidleStartLevelIdKey", 1};
  StoredValue<int> _nextRescue{"JourneyRescueStartLevelIdKey", 1};
  std::map<std::string, JourneyMultiGameLevelDataConfig> _files;
  int _current = 1;
  int _madeUpFor = 0;  // a skipped one that is tried again
};

}  // namespace game

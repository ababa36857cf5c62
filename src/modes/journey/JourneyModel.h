#pragma once
#include <string>
#include <vector>

#include "app/Singleton.h"
#include "modes/journey/InsertedLevels.h"
#include "modes/journey/JourneyBundles.h"
#include "modes/journey/JourneyCalendar.h"
#include "modes/journey/JourneyHardness.h"
#include "modes/journey/JourneyLevels.h"
#include "modes/journey/PlayedJourneyLevel.h"
#include "state/neighbours/Journey.h"
#include "state/store/StepsTaken.h"

namespace game {

enum class eJourneyInterstitalEntrance;

// Where the journey's hand points next (menus/journey/JourneyGuide).
enum class JourneyGuideStep { None, OpenMap, ReadIntroduction, OpenCollection, ChooseTheme, PlayLevel };

// Steps of a player's first journey, each reported once in the life of an installation.
enum class JourneyStep {
  Unlocked,
  TappedShortcut,
  OpenedMap,
  SawTheme,
  EnteredLevel1,
  SawTip,
  PassedLevel1,
  EnteredLevel2,
  PassedLevel2
};

// Hints that the player has already had.
struct GoalTips {
  bool IsCollectShowed = false, IsStoneShowed = false, IsSlidleShowed = false;
  Fields(IsCollectShowed, IsStoneShowed, IsSlidleShowed)
};

// The player's way along the coast: level after level on the map of the journey that is open, with gifts at
// some of them and a wallpaper at the end. What a won level brings is stored in one step, so that no gift is
// lost or given twice. How attempts begin and end stands in JourneyAttempts.cpp.
class JourneyModel final : public Journey, public Singleton<JourneyModel> {
 public:
  JourneyCalendar calendar;
  JourneyHardness hardness;
  InsertedLevels inserted;
  PlayedJourneyLevel played;
  StoredTable<GoalTips> tips{"JourneyGuideTip"};
  JourneyGuideStep guide = JourneyGuideStep::None;
  bool isGoalShown = true;  // the level has told what it asks for

  // --- the way there ---
  engine::Task<> Load() override;
  void ReportUnlockStep(JourneyUnlockStep step) override;
  void ReportStep(JourneyStep step);
  bool IsOpen() override { return calendar.IsOpen(); }
  void CloseWhenOver() override { SecondsLeft(); }
  bool OpenFirst() override;
  void ShowAfterColdStart() override;
  bool TakeOpenedByItself() override { return std::exchange(_hasOpenedByItself, false); }
  bool IsMapShown() override;
  void ShowMapNext() override { _isMapDue = true; }
  bool TakeMapRequest() override;

  // --- its cards and buttons ---
  JourneyStatus Status() override { return calendar.Status(); }
  std::string Name(int journey) override;
  int SecondsLeft() override;
  bool IsOnPhone(int journey) override;
  void Download() override { Fetch(CurJourneyId(), {}); }
  bool MayOpenNext() override;
  bool OpenNext() override;
  void ShowNew(std::string_view entrance) override;
  void ReportNew(std::string_view entrance) override;
  void OpenMap(std::string_view entrance) override;
  bool HasSeenMap() override;
  void Play() override;
  bool HasInsertedLevel() override { return inserted.Waiting() != 0; }
  void EntranceTapped() override { ReportStep(JourneyStep::TappedShortcut); }

  // --- the map ---
  const JourneyLevels& Levels();
  void MapOpened();
  void MarkMapSeen();
  int LastMapPlace() const { return _mapPlace; }  // the point where the player stood when he last saw it
  void KeepMapPlace(int place) { _mapPlace.SetAndSave(place); }
  int Theme() const;            // the wallpaper at the journey's end; 0 when there is none
  int GiftOf(int level);        // 0 when it has none
  bool IsGiftLevel(int level);  // or the last
  void JumpTo(int level);       // for testers

  // --- a level of its own ---
  GoalLevel& Level() override { return played; }
  int CurJourneyId() override { return calendar.Id(); }
  int CurLevel() override { return _level; }
  int LevelCount() override { return Levels().Count(); }
  bool IsFirstLevel() const { return calendar.Id() == 1 && _level == 1; }
  bool IsLevelStartDialogClosed() override;
  int StartsOfLevel() const { return _starts; }
  bool BeginLevel(int index, bool isReplay);  // false when its record is damaged
  void LevelWon();
  void LevelLost();
  void LevelGivenUp();  // to try it again
  // An ad when one is due; `over` is called in any case.
  void ShowAd(eJourneyInterstitalEntrance entrance, bool isWon, std::function<void()> over);

  // --- an inserted one ---
  void PlayInserted(int id);
  bool IsInInsertedLevel() override { return _isInInserted; }
  int MovesLeft() const { return _movesLeft; }
  void SpendMove();
  bool BeginInserted(bool isReplay);  // false when its record is damaged
  void InsertedGivenUp();
  int InsertedDifficulty() override;
  void ShowInsertedStart() override;
  void SkipNextStartDialog() override { _isStartKnown = true; }
  void InsertedStarted() override;
  void InsertedWon() override;
  void InsertedLost() override;
  void InsertedLeft() override;
  void ShowInsertedResult(bool isWin, int secondsLeft) override;
  void InsertedSkipped() override { Skip(inserted.Current()); }
  void Skip(int id);
  void ShowAdWhenLeaving(bool isWin, std::function<void()> over) override;
  void ShowAdBeforeReplay(std::function<void()> over) override;
  bool MaySkipInserted(int id) override;
  bool SkipNeedsVideo() override;
  void SkipOffered(bool isTaken) override;
  void PlaySkipVideo(std::string_view entrance, std::function<void()> rewarded,
                     std::function<void()> failed) override;

  // --- what it remembers ---
  int SlidesInLevel() override { return played.figures.slides; }
  int DaysPlayed() override { return _daysPlayed; }
  int LevelsUnlocked() override { return calendar.OpenedCount(); }
  int LevelsWon() override { return _won; }
  int ActiveJourneys() override { return static_cast<int>(_active.Get().size()); }

 private:
  void Open();
  void Close(bool isCompleted);
  void OfferGifts();
  void Introduce(JourneyGuideStep firstStep);
  bool IsMapWelcome();   // after a cold start
  bool IsHandoverDue();  // the last level is won, and the player hasn't been on the map since then
  void Fetch(int journey, std::function<void()> here);
  void FetchNext();
  void EnterScene(std::string_view scene);
  void CountStart();
  void GoOn();  // to the next level
  void ReportRound(bool isWon) const;
  void ReportInserted(LevelEnd end);

  bool _isLoaded = false, _isInInserted = false, _isMapDue = false, _hasOpenedByItself = false,
       _isStartKnown = false;
  JourneyBundles _bundles;
  JourneyLevels _levels;
  int _movesLeft = 0;
  int _levelsOf = 0;  // the journey whose levels have been read

  StoredValue<int> _level{"JOURNEY_CUR_LEVEL", 1}, _entered{"JOURNEY_ENTER_LEVEL"};
  StoredValue<int> _mapPlace{"LAST_LEVEL_WHEN_OPEN_MAP", 1};
  StoredValue<int> _starts{"JourneyCurLevelStartTimes"}, _won{"JourneyTotalNumOfGameWin"};
  StoredValue<int> _hasPlayedToday{"HasPlayJourneyLevel"}, _daysPlayed{"PlayJourneyDays"};
  // Starts of the game that no level followed, and how many more leave the map closed because of that.
  StoredValue<int> _idleStarts{"NotPlaySessionCount"}, _quietStarts{"NotOpenMapCd"};
  StoredTable<std::vector<int>> _active{"JourneyActiveIdList"};  // journeys that the player has begun
  StepsTaken _steps{"JourneyPassTutorialESList"};
};

}  // namespace game

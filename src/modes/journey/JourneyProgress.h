#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "app/Singleton.h"
#include "modes/journey/InsertedLevels.h"
#include "modes/journey/JourneyCalendar.h"
#include "modes/journey/JourneyContent.h"
#include "modes/journey/MapWelcome.h"
#include "state/neighbours/Journey.h"

namespace game {

// Where the journey's hand points next (menus/journey/JourneyGuide).
enum class JourneyGuideStep { None, OpenMap, ReadIntroduction, OpenCollection, ChooseTheme, PlayLevel };

// The player's way along the coast: which journey is open, its map, and where he stands on it. There are
// gifts at some levels and a wallpaper at the end. JourneyRound plays a level of the map, InsertedRound what
// lies between two of them.
class JourneyProgress final : public Journey, public Singleton<JourneyProgress> {
 public:
  JourneyCalendar calendar;
  InsertedLevels inserted;
  JourneyContent content{calendar, inserted};
  MapWelcome mapWelcome;
  JourneyGuideStep guide = JourneyGuideStep::None;

  // --- the way there ---
  engine::Task<> Load() override;
  void ReportUnlockStep(JourneyUnlockStep step) override;
  bool IsOpen() override { return calendar.IsOpen(); }
  void CloseWhenOver() override;
  bool OpenFirst() override;
  void ShowAfterColdStart() override;
  bool TakeOpenedByItself() override { return std::exchange(_hasOpenedByItself, false); }
  bool IsMapShown() override;
  void ShowMapNext() { _isMapDue = true; }  // when the player is back on the main board
  bool TakeMapRequest() override;

  // --- its cards and buttons ---
  JourneyStatus Status() override { return calendar.Status(); }
  std::string Name(int journey);
  bool HasNext() { return calendar.NextId() != calendar.Id(); }
  int SecondsLeft() override { return IsOpen() ? calendar.SecondsLeft() : 0; }
  bool IsOnPhone() { return content.IsOnPhone(CurJourneyId()); }
  void Download() { content.Fetch(CurJourneyId()); }
  void FetchDue();                            // the next one when it may open, else what this one lacks
  bool IsPromised();                          // there will be one for this player, if he only plays on
  bool MayOpenNext();                         // it is due, whether it is on the phone or not
  bool OpenNext();                            // if so; true when it has opened
  void ShowNew(std::string_view entrance);    // tells the player that one has opened
  void ReportNew(std::string_view entrance);  // he knows already
  void OpenMap(std::string_view entrance) override;
  bool HasSeenMap();
  void Play();  // where the player stands; an inserted level that waits comes first
  bool HasInsertedLevel() { return inserted.Waiting() != 0; }

  // --- the map ---
  int CurJourneyId() { return calendar.Id(); }
  int CurLevel() { return _level; }
  bool IsAtFirstLevel() const { return calendar.Id() == 1 && _level == 1; }
  int LevelCount() { return content.Levels().Count(); }
  void MapOpened();
  void MarkMapSeen();
  int LastMapPlace() const { return _mapPlace; }  // the point where the player stood when he last saw it
  void KeepMapPlace(int place) { _mapPlace.SetAndSave(place); }
  int Theme() const;            // the wallpaper at the journey's end; 0 when there is none
  int GiftOf(int level);        // 0 when it has none
  bool IsGiftLevel(int level);  // or the last
  void LevelPassed();           // the player goes on to the next one
  void JumpTo(int level);       // for testers

  // --- what JourneyRound and InsertedRound tell those below ---
  GoalLevel& Level() override;
  bool IsInInsertedLevel() override;
  int SlidesInLevel() override;
  int DaysPlayed() override;
  int LevelsUnlocked() override { return calendar.OpenedCount(); }
  int LevelsWon() override;
  int ActiveJourneys() override;
  JourneyGroups Groups() override;

 private:
  void LoadValues();
  bool Open();  // the next one, when it is on the phone
  void Close(bool isCompleted);
  void OfferGifts();
  void Introduce(JourneyGuideStep firstStep);
  bool IsHandoverDue();  // the last level is won, and the player hasn't been on the map since then

  bool _isLoaded = false, _isMapDue = false, _hasOpenedByItself = false;
  StoredValue<int> _level{"JOURNEY_CUR_LEVEL", 1}, _mapPlace{"LAST_LEVEL_WHEN_OPEN_MAP", 1};
};

}  // namespace game

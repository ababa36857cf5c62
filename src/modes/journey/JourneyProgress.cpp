#include "modes/journey/JourneyProgress.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/DateTime.h"
#include "base/Failure.h"
#include "base/Log.h"
#include "buses/Announce.h"
#include "host/neighbours/Screens.h"
#include "host/neighbours/Texts.h"
#include "modes/collection/CollectionRegistry.h"
#include "modes/journey/HardnessPlan.h"
#include "modes/journey/InsertedRound.h"
#include "modes/journey/JourneyReports.h"
#include "modes/journey/JourneyRound.h"
#include "modes/journey/JourneyRows.h"
#include "modes/journey/JourneyRules.h"
#include "state/Announcements.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/store/DayCounter.h"

using engine::Json;
using engine::Task;

namespace game {

namespace {

constexpr std::string_view mapPage = "JourneyMapDialog", announcement = "JourneyOpenDialog";
constexpr std::string_view mapSeenKey = "IsEnteredMapDialog";
constexpr int giftOfFirstJourney = 510002;  // a wallpaper, just for coming

}  // namespace

// --- the way there ---

Task<> JourneyProgress::Load() {
  if (std::exchange(_isLoaded, true)) co_return;
  try {
    LoadValues();
  } catch (...) {
    engine::Log::Exception("初始化配置错误：{}", engine::FailureText());
  }
}

void JourneyProgress::LoadValues() {
  // Both count from 1. Below it is no level to play and no point on the map.
  for (StoredValue<int>* place : {&_level, &_mapPlace}) {
    place->Load();
    if (*place < 1) place->Set(1);
  }
  mapWelcome.Load();
  calendar.Load();
  JourneyRound& round = JourneyRound::Instance();
  round.Load();
  inserted.Load();
  DayCounter lastOpened("JourneyLastOpenGameDate", "MM/dd/yyyy HH:mm:ss");
  if (lastOpened.Last() && lastOpened.Today() == 0) {
    round.DayBegins();
    if (IsOpen()) {
      JourneyReports::Tell("Events_On");
      Reports::Get().RuleEvent("journey_is_unlocked");
    }
  }
  lastOpened.Add();
}

void JourneyProgress::ReportUnlockStep(JourneyUnlockStep step) { JourneyReports::Took(step); }

// --- a journey opens ---

bool JourneyProgress::IsPromised() {
  return CurJourneyId() == 0 && journeyRules->isOn && journeyRules->rounds > 0;
}

bool JourneyProgress::MayOpenNext() {
  bool isKnown = CurJourneyId() > 0 || journeyRules->AreMet();
  return !PlayerProfile::IsInGuide() && isKnown && calendar.IsNextDue() && !IsHandoverDue();
}

bool JourneyProgress::OpenNext() {
  if (!MayOpenNext()) return false;
  JourneyReports::Took(JourneyUnlockStep::ShouldUnlock);
  return Open();
}

bool JourneyProgress::Open() {
  content.FetchGames(calendar.NextId());
  if (!content.IsOnPhone(calendar.NextId())) return false;
  calendar.OpenNext();
  if (CurJourneyId() == JourneyCatalogue::second) {
    Reports::Get().RuleEvent("journey_chapter2_unlock");
  } else if (calendar.OpenedCount() == 3) {
    Reports::Get().RuleEvent("journey_chapter3_unlock");
  }
  inserted.Plan(CurJourneyId(), LevelCount());
  ManagerLocalData::ClearData(mapSeenKey);
  _level.Set(1);
  _mapPlace.Set(1);
  mapWelcome.BeginAnew();
  JourneyRound::Instance().hardness.BeginAnew();
  OfferGifts();
  ManagerLocalData::SaveData();
  JourneyReports::Tell("Events_On");
  content.FetchNext();
  return true;
}

void JourneyProgress::OfferGifts() {
  CollectionRegistry& collections = CollectionRegistry::Instance();
  if (CurJourneyId() == 1) collections.Collect(giftOfFirstJourney);
  if (!calendar.Record()) return;
  for (int gift : calendar.Record()->RewardID) collections.Offer(gift);
  collections.Offer(Theme());
}

bool JourneyProgress::OpenFirst() {
  if (!Open()) return false;
  OpenMap("Guide");
  return true;
}

void JourneyProgress::Close(bool isCompleted) {
  if (!IsOpen()) return;
  calendar.Close(isCompleted);
  const JourneyEventItemData* record = calendar.Record();
  auto isWon = [](int gift) { return CollectionRegistry::Instance().IsCollected(gift); };
  JourneyReports::Tell(
      "Event_Close",
      Json::Object(
          {{"Reason", isCompleted ? "all_levels_passed" : "time_up"},
           {"PassedLevels", _level - 1},
           {"MedalsNum", record ? static_cast<int>(std::ranges::count_if(record->RewardID, isWon)) : 0},
           {"WallpaperNum", isWon(Theme()) ? 1 : 0}}));
  Announce(NewsChanged{});
}

void JourneyProgress::CloseWhenOver() {
  if (IsOpen()) calendar.NoteDay();
  if (SecondsLeft() <= 0) Close(false);
}

void JourneyProgress::FetchDue() {
  if (MayOpenNext()) return content.FetchNext();
  if (IsOpen()) content.FetchAhead(CurJourneyId());
}

// --- after a cold start ---

void JourneyProgress::ShowAfterColdStart() {
  CloseWhenOver();
  if (IsOpen()) {
    content.FetchGames(CurJourneyId());
    if (!IsOnPhone()) return Download();
    if (mapWelcome.GameStarts()) {
      _hasOpenedByItself = true;
      OpenMap("from_coldstart");
    }
    return content.FetchNext();
  }
  if (OpenNext()) {
    if (CurJourneyId() == 1) Introduce(JourneyGuideStep::ReadIntroduction);
    _hasOpenedByItself = true;
    Screens::Get().Open(announcement);
    return ReportNew("from_coldstart");
  }
  if (CurJourneyId() != 0 || MayOpenNext()) content.FetchNext();
}

void JourneyProgress::Introduce(JourneyGuideStep firstStep) {
  JourneyReports::Took(JourneyUnlockStep::ShowUnlock);
  guide = firstStep;
  PlayerProfile::MarkUnlockDay();
  JourneyReports::Took(JourneyReports::Step::Unlocked);
  Reports::Get().RuleEvent("journey_guide_show");
}

void JourneyProgress::ReportNew(std::string_view entrance) {
  JourneyReports::Tell("New_Event_Guide_Show", {}, -1, entrance);
}

// The first one is shown by a hand that points at its button.
void JourneyProgress::ShowNew(std::string_view entrance) {
  if (CurJourneyId() == 1) {
    Introduce(JourneyGuideStep::OpenMap);
  } else {
    Screens::Get().Open(announcement);
  }
  ReportNew(entrance);
}

// --- the map ---

bool JourneyProgress::IsHandoverDue() {
  int places = LevelCount() + static_cast<int>(inserted.Places().size());
  return Status() == JourneyStatus::Completed && _mapPlace <= places && IsOnPhone();
}

// Whoever closes the game after the last win finds his wallpaper on the map when he comes back.
bool JourneyProgress::TakeMapRequest() {
  InsertedRound::Instance().End();  // he is back from it, also when no map opens
  return std::exchange(_isMapDue, false) || IsHandoverDue();
}

void JourneyProgress::OpenMap(std::string_view entrance) {
  content.Enter([entrance = std::string(entrance)] { Screens::Get().Open(mapPage, entrance); });
}
bool JourneyProgress::IsMapShown() { return Screens::Get().IsOpen(mapPage); }
void JourneyProgress::MapOpened() {
  InsertedRound::Instance().End();
  _isMapDue = false;
  JourneyReports::Took(JourneyReports::Step::OpenedMap);
}
bool JourneyProgress::HasSeenMap() { return ManagerLocalData::HaveData(mapSeenKey); }
void JourneyProgress::MarkMapSeen() { ManagerLocalData::SetInt(mapSeenKey, 1); }

std::string JourneyProgress::Name(int journey) {
  const JourneyEventItemData* record = calendar.catalogue.Find(journey);
  return record ? Texts::Get().GetString(std::to_string(record->EventsTitle)) : "VODAVEVO DUVUVO";
}

int JourneyProgress::Theme() const { return calendar.Record() ? calendar.Record()->BgRewardID : 0; }

int JourneyProgress::GiftOf(int level) {
  const JourneyEventItemData* record = calendar.Record();
  if (!record) return 0;
  if (level == LevelCount()) return Theme();
  auto place =
      static_cast<size_t>(std::ranges::find(record->RewardTiming, level) - record->RewardTiming.begin());
  return place < record->RewardTiming.size() && place < record->RewardID.size() ? record->RewardID[place] : 0;
}

bool JourneyProgress::IsGiftLevel(int level) {
  const JourneyEventItemData* record = calendar.Record();
  return level == LevelCount() || (record && std::ranges::count(record->RewardTiming, level) > 0);
}

void JourneyProgress::LevelPassed() {
  inserted.Passed(_level);
  _level.Add(1);
  PlayerProfile::SetFirstStartJourneyLevel(true);
  if (_level <= LevelCount()) return;
  Close(true);
  int chapter = std::min(CurJourneyId(), 3);
  if (chapter < 3 || calendar.OpenedCount() == 3)
    Reports::Get().RuleEvent(fmt::format("journey_chapter{}_levels_complete", chapter));
}

void JourneyProgress::JumpTo(int level) {
  _level.SetAndSave(level);
  inserted.SkipBefore(level);
}

void JourneyProgress::Play() {
  if (int waiting = inserted.Waiting()) return InsertedRound::Instance().Play(waiting);
  content.Enter([] { AssetBundles::Get().EnterScene("JourneyScene"); });
}

// --- what is played ---

GoalLevel& JourneyProgress::Level() { return JourneyRound::Instance().played; }
bool JourneyProgress::IsInInsertedLevel() { return InsertedRound::Instance().IsOn(); }
int JourneyProgress::SlidesInLevel() { return JourneyRound::Instance().played.figures.slides; }
int JourneyProgress::DaysPlayed() { return JourneyRound::Instance().DaysPlayed(); }
int JourneyProgress::LevelsWon() { return JourneyRound::Instance().LevelsWon(); }
int JourneyProgress::ActiveJourneys() { return JourneyRound::Instance().JourneysPlayed(); }

JourneyGroups JourneyProgress::Groups() {
  auto of = [](const auto& record) { return record.IfRead() ? record.IfRead()->group : 0; };
  return {.rules = of(journeyRules),
          .rows = of(journeyTuning),
          .maps = of(mapHardness),
          .attempts = of(attemptHardness),
          .scripts = JourneyRows::ScriptGroup(),
          .gold = JourneyRows::GoldGroup()};
}

}  // namespace game

#include "modes/journey/InsertedLevels.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/Files.h"
#include "base/Log.h"
#include "device/Preferences.h"
#include "modes/journey/InsertedLevelPlan.h"
#include "state/MiniGameFacts.h"

namespace game {

namespace {

constexpr std::string_view slidle = "slidle", rescue = "rescue", mayStandKey = "MultiGamePlayIsCanInsertKey";
constexpr int entriesOfFile = 200, levelsOfFirstJourney = 20;

// The types in the order in which they come, again and again.
std::vector<std::string> TypesInTurn() {
  std::vector<std::string> types;
  for (auto& turn : insertedLevelPlan->places.turns)
    if (insertedLevelPlan->HasType(turn.type))
      types.insert(types.end(), static_cast<size_t>(std::max(0, turn.count)), turn.type);
  return types;
}

// Whichever games they bring.
AssetBundles::Groups GamesOfAnyJourney() {
  AssetBundles::Groups groups;
  if (insertedLevelPlan->HasType(rescue)) {
    for (MiniGameType game : everyMiniGame)
      if (!FactsOf(game).onJourney.empty()) groups.emplace_back(FactsOf(game).group);
    groups.emplace_back("minigame_common");
  }
  if (insertedLevelPlan->HasType(slidle)) groups.emplace_back("slidle_common");
  return groups;
}

AssetBundles::Groups GamesIn(const std::map<int, JourneyMultiGameLevelData>& levels) {
  AssetBundles::Groups groups;
  bool hasSlidle = false;
  for (auto& [id, level] : levels) {
    std::string group(FactsOf(MiniGameOnJourney(level.MiniGameType)).group);
    if (level.GameType == slidle) {
      hasSlidle = true;
    } else if (!group.empty() && std::ranges::count(groups, group) == 0) {
      groups.push_back(group);
    }
  }
  bool hasRescue = !groups.empty();
  if (hasSlidle) groups.emplace_back("slidle_common");
  if (hasRescue) groups.emplace_back("minigame_common");
  return groups;
}

}  // namespace

void InsertedLevels::Load() {
  engine::Preferences::Reunite({_records.Key(), _places.Key(), _levels.Key()});
  _nextSlidle.Load();
  _nextRescue.Load();
}

// --- a journey opens ---

bool InsertedLevels::MayStand() { return insertedLevelPlan->isOn && ManagerLocalData::HaveData(mayStandKey); }

void InsertedLevels::Plan(int journey, int levelCount) {
  ManagerLocalData::SetInt(mayStandKey, 1);
  _records.Get().clear();
  _records.StoreAlways();
  bool hasAny = journey >= insertedLevelPlan->places.firstJourney && MayStand();
  Layout layout = hasAny ? LayOut(levelCount) : Layout();
  _places.Get() = std::move(layout.places);
  _places.StoreAlways();
  _levels.Get() = std::move(layout.levels);
  _levels.StoreAlways();
}

// They stand behind these levels of the journey, never behind its last.
InsertedLevels::Layout InsertedLevels::LayOut(int levelCount) {
  Layout layout;
  const InsertedLevelPlan::Places& plan = insertedLevelPlan->places;
  const std::vector<int>& between = plan.levelsBetween;
  std::vector<std::string> types = TypesInTurn();
  int nextSlidle = _nextSlidle, nextRescue = _nextRescue;
  int place = plan.firstLevel;
  for (size_t i = 0; !between.empty() && !types.empty() && place < levelCount; ++i) {
    const std::string& type = types[i % types.size()];
    const JourneyMultiGameLevelData* level = Read(type, type == rescue ? nextRescue++ : nextSlidle++);
    if (!level) break;
    layout.places.push_back(place);
    layout.levels[static_cast<int>(layout.places.size())] = *level;
    place += std::max(1, between[std::min(i, between.size() - 1)]);
  }
  return layout;
}

const JourneyMultiGameLevelData* InsertedLevels::Read(const std::string& type, int entry) {
  if (type != slidle && type != rescue) return nullptr;
  std::string name = fmt::format("journeys/events_{}_lv_data_{}.json", type, entry / entriesOfFile + 1);
  auto [file, isNew] = _files.try_emplace(name);
  if (isNew) {
    auto place = engine::Files::At(name);
    auto text = place ? engine::Files::ReadFile(*place) : std::nullopt;
    if (text && !engine::FromText(*text, file->second))
      engine::Log::Error("{}: expected a table of levels in JSON", name);
  }
  const auto& levels = file->second.LevelDatas;
  auto level = std::ranges::find(levels, entry, &JourneyMultiGameLevelData::LevelId);
  return level == levels.end() ? nullptr : &*level;
}

// The first journey needs only the games that it has; they are known before it opens.
AssetBundles::Groups InsertedLevels::GamesOf(int journey) {
  if (!insertedLevelPlan->isOn || journey < 1) return {};
  if (journey > 1) return GamesOfAnyJourney();
  if (insertedLevelPlan->places.firstJourney != 1) return {};
  return _gamesOfFirst.IsStored() ? _gamesOfFirst.Get() : GamesIn(LayOut(levelsOfFirstJourney).levels);
}

void InsertedLevels::ChooseGames(int journey) {
  if (journey != 1 || _gamesOfFirst.IsStored()) return;
  if (!insertedLevelPlan->isOn || insertedLevelPlan->places.firstJourney != 1) return;
  _gamesOfFirst.Get() = GamesOf(journey);
  _gamesOfFirst.StoreAlways();
}

// --- where they stand ---

const JourneyMultiGameLevelData* InsertedLevels::Find(int id) {
  auto level = _levels.Get().find(id);
  return level == _levels.Get().end() ? nullptr : &level->second;
}

bool InsertedLevels::IsMiniGame(int id) {
  const JourneyMultiGameLevelData* level = Find(id);
  return level && level->GameType == rescue;
}

InsertedLevels::Record* InsertedLevels::RecordOf(int id) {
  auto record = _records.Get().find(id);
  return record == _records.Get().end() ? nullptr : &record->second;
}

InsertedLevels::State InsertedLevels::StateOf(int id) {
  Record* record = RecordOf(id);
  return record ? record->State : State::Ahead;
}

bool InsertedLevels::IsWaiting(int id) {
  Record* record = RecordOf(id);
  return record && record->IsMustPlay;
}

int InsertedLevels::Waiting() {
  for (auto& [id, record] : _records.Get())
    if (record.IsMustPlay) return id;
  return 0;
}

// --- the player ---

void InsertedLevels::Passed(int level) {
  const std::vector<int>& places = _places.Get();
  auto place = std::ranges::find(places, level);
  if (place == places.end()) return;
  _current = static_cast<int>(place - places.begin()) + 1;
  SetState(_current, State::Waiting);
}

void InsertedLevels::SetState(int id, State state) {
  Record& record = _records.Get()[id];
  record.State = state;
  if (state != State::Ahead) record.IsMustPlay = state == State::Waiting;
  _records.StoreAlways();
}

void InsertedLevels::SkipBefore(int level) {
  const std::vector<int>& places = _places.Get();
  for (int id = 1; id <= std::ssize(places); ++id) {
    bool isOpen = StateOf(id) == State::Ahead || StateOf(id) == State::Waiting;
    if (isOpen && places[static_cast<size_t>(id) - 1] < level) SetState(id, State::Skipped);
  }
}

void InsertedLevels::Choose(int id) {
  _current = id;
  if (StateOf(id) == State::Skipped) _madeUpFor = id;
}

void InsertedLevels::Begin() {
  if (const JourneyMultiGameLevelData* level = Find(_current))
    (level->GameType == rescue ? _nextRescue : _nextSlidle).SetAndSave(level->LevelId + 1);
}

void InsertedLevels::CountAttempt() {
  if (Record* record = RecordOf(_current)) ++record->PlayCount;
  _records.StoreAlways();
}
void InsertedLevels::CountFailure() {
  if (Record* record = RecordOf(_current)) ++record->FailedCount;
  _records.StoreAlways();
}
int InsertedLevels::Attempts() {
  Record* record = RecordOf(_current);
  return record ? record->PlayCount : 0;
}

bool InsertedLevels::MaySkip(int id) {
  const InsertedLevelPlan::Skips& skips = insertedLevelPlan->skips;
  int needed = IsMiniGame(id) ? skips.failuresInMiniGame : skips.failuresWithFewMoves;
  return skips.areAllowed && IsWaiting(id) && RecordOf(id)->FailedCount >= needed;
}

int InsertedLevels::TakeMadeUpFor() {
  if (_madeUpFor == 0 || StateOf(_madeUpFor) != State::Won) return 0;
  return std::exchange(_madeUpFor, 0);
}

}  // namespace game

#include "JourneyBook.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <stdexcept>

#include "MoveSearch.h"
#include "Selection.h"
#include "app/Resets.h"
#include "board/content/EventLevels.h"
#include "board/rows/LevelMap.h"
#include "host/LocalHost.h"
#include "host/topics/VantorConfig.h"
#include "modes/journey/JourneyCatalogue.h"

namespace game {

namespace {

// What twenty levels in a row are about: ten gems, four scores, three rows, two stones and ice.
constexpr std::string_view types = "GGLGSGTGSGLGIGSGTGLS";
constexpr int easyLevels = 3;  // at the beginning of each journey

constexpr SpecialKind gems[] = {SpecialKind::Collect_1, SpecialKind::Collect_2, SpecialKind::Collect_3,
                                SpecialKind::Collect_4};

// Levels that are made together: about the same thing, with the same script.
struct Sort {
  char type;
  int script;
  bool isEasy;
  auto operator<=>(const Sort&) const = default;
};

int Between(engine::Random& luck, int script, int easy, int hard) {
  int middle = easy + (hard - easy) * (script - 1) / 5;
  return luck.Int(std::max(1, middle * 2 / 3), std::max(1, middle * 4 / 3));
}

LevelDraft Draw(MapMaker& maker, const Sort& sort) {
  engine::Random& luck = maker.Luck();
  LevelDraft draft;
  draft.picture = maker.DrawPicture(sort.isEasy ? LevelRules::lowest : luck.Int(LevelRules::lowest, LevelRules::highest));
  draft.below = maker.DrawRows(sort.isEasy ? 0 : luck.Int(0, 2));
  auto collect = [&](SpecialKind kind, int count, int shown) {
    draft.goal.items[kind] = count;
    maker.Hide(draft.picture, kind, std::min(count, shown));
  };
  int script = sort.isEasy ? 0 : sort.script;
  switch (sort.type) {
    case 'G': {
      std::vector<SpecialKind> kinds(std::begin(gems), std::end(gems));
      luck.Shuffle(kinds);
      kinds.resize(static_cast<size_t>(sort.isEasy ? 1 : luck.Int(1, 3)));
      int count = Between(luck, script, 8, 22) / static_cast<int>(kinds.size());
      for (SpecialKind kind : kinds) collect(kind, std::max(2, count), 2);
      break;
    }
    case 'T':
      draft.goal.type = LevelType::Stone;
      collect(SpecialKind::Stone, Between(luck, script, 4, 10), 3);
      break;
    case 'I':
      draft.goal.type = LevelType::Ice;
      collect(SpecialKind::Ice, Between(luck, script, 5, 14), 0);
      break;
    case 'S':
      draft.goal.type = LevelType::Score;
      draft.goal.condition = WinCondition::Score;
      draft.goal.score = Between(luck, script, 20, 90) * 10;
      break;
    default:
      draft.goal.type = LevelType::Line;
      draft.goal.condition = WinCondition::Line;
      draft.goal.rows = Between(luck, script, 8, 26);
  }
  return draft;
}

std::string TargetOf(const LevelGoal& goal) {
  if (goal.condition == WinCondition::Score) return std::to_string(goal.score);
  if (goal.condition == WinCondition::Line) return std::to_string(goal.rows);
  std::string text;
  for (auto& [kind, count] : goal.items)
    text += fmt::format("{}{},{}", text.empty() ? "" : ";", static_cast<int>(kind), count);
  return text;
}

JourneyMapDataItem RecordOf(int id, const LevelDraft& draft) {
  constexpr std::string_view conditions[] = {"Collection", "Score", "Line"};
  return {.levelId = id,
          .target = TargetOf(draft.goal),
          .type = std::string(conditions[static_cast<size_t>(draft.goal.condition)]),
          .targetType = std::string(NamesOf(draft.goal.type)[static_cast<size_t>(draft.goal.type)]),
          .mapDataAbove = LevelMap::Write(draft.picture),
          .mapDataBelow = LevelMap::Write(draft.below)};
}

// One entry a line, so that a changed level is a changed line.
template <class T>
void Write(const std::string& path, std::string_view list, const std::vector<T>& entries) {
  std::ofstream file(path);
  file << fmt::format("{{\"{}\": [", list);
  for (size_t i = 0; i < entries.size(); ++i) file << (i == 0 ? "\n" : ",\n") << engine::ToJson(entries[i]).Text();
  file << "\n]}\n";
  if (!file) throw std::runtime_error(fmt::format("{}: can't be written", path));
}

// Of each level by its number, as the game itself decides it.
std::vector<Sort> SortsOf(int levelCount) {
  JourneyCatalogue catalogue;
  catalogue.Load();
  std::vector<int> hardness = VantorConfig::Instance().GetLevelFuuuTargetByLevelCount(levelCount);
  std::vector<Sort> sorts;
  for (int level = 0; level < levelCount; ++level)
    sorts.push_back({types[static_cast<size_t>(level) % types.size()],
                     catalogue.ScriptFor(hardness[static_cast<size_t>(level)]), level < easyLevels});
  return sorts;
}

// The harder its script, the fewer tries a simple player wins.
Selection::Band BandOf(const Sort& sort, int levels) {
  if (sort.isEasy) return {91, 100, levels};
  int most = 80 - (sort.script - 1) * 5;
  return {std::max(40, most - 20), most, levels};
}

}  // namespace

void JourneyBook::Make() {
  std::vector<std::vector<Sort>> journeys;
  {
    LocalHost phone = LocalHost::FromFile("content/host/settings.json");
    Host::Use(&phone);
    for (int levels : {20, 40, 60}) journeys.push_back(SortsOf(levels));
    Resets::Run();
    Host::Use(nullptr);
  }
  std::map<Sort, int> needed;
  for (auto& journey : journeys)
    for (const Sort& sort : journey) ++needed[sort];
  std::map<Sort, std::vector<TriedDraft>> made;
  uint64_t seed = 100'000;
  for (auto& [sort, count] : needed) {
    fmt::print("{} levels about {} with script {}\n", count, sort.type, sort.script);
    LevelTrial trial(LevelTrial::Mode::Journey, sort.script, AutoPlayer::Kind::Careless);
    made[sort] = Selection(trial, [&](MapMaker& maker) { return Draw(maker, sort); }, seed += 10'000)
                     .Choose({BandOf(sort, count)})[0];
  }
  for (size_t journey = 0; journey < journeys.size(); ++journey) {
    std::vector<JourneyMapDataItem> levels;
    for (const Sort& sort : journeys[journey]) {
      int id = static_cast<int>(journey + 1) * 1000 + static_cast<int>(levels.size()) + 1;
      levels.push_back(RecordOf(id, made[sort].back().draft));
      made[sort].pop_back();
    }
    Write(fmt::format("content/journeys/{}/events_lv_data.json", journey + 1), "journey_level", levels);
  }
}

// Light ones and harder ones take turns, and both grow.
void JourneyBook::MakeSlidle() {
  constexpr int count = 60, mostBoards = 20'000;
  std::map<int, std::vector<LevelDraft>> bySlides;
  auto wanted = [](int level) { return 2 + level / 20 + level % 3; };
  std::map<int, size_t> needed;
  for (int level = 0; level < count; ++level) ++needed[wanted(level)];
  auto isDone = [&] {
    return std::ranges::all_of(needed, [&](auto& need) { return bySlides[need.first].size() >= need.second; });
  };
  for (uint64_t seed = 500'000; !isDone(); ++seed) {
    MapMaker maker(seed);
    LevelDraft draft;
    draft.picture = maker.DrawPicture(maker.Luck().Int(LevelRules::lowest, LevelRules::highest));
    int kinds = maker.Luck().Int(1, 2);
    for (int kind = 0; kind < kinds; ++kind) {
      int items = maker.Luck().Int(1, 3);
      draft.goal.items[gems[kind]] = items;
      maker.Hide(draft.picture, gems[kind], items);
    }
    auto slides = MoveSearch(6, mostBoards).FewestSlides(LevelRules::BoardOf(draft.picture), draft.goal.items);
    if (slides && bySlides[*slides].size() < needed[*slides]) bySlides[*slides].push_back(std::move(draft));
  }
  std::vector<JourneyMultiGameLevelData> levels;
  for (int level = 0; level < count; ++level) {
    int slides = wanted(level);
    const LevelDraft draft = std::move(bySlides[slides].back());
    bySlides[slides].pop_back();
    levels.push_back({.LevelId = level + 1,
                      .GameType = "slidle",
                      .Target = TargetOf(draft.goal),
                      .Moves = slides * 2 + 2,
                      .MapAbove = LevelMap::Write(draft.picture)});
  }
  Write("content/journeys/events_slidle_lv_data_1.json", "LevelDatas", levels);
}

}  // namespace game

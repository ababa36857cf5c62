#include "DailyBook.h"

#include <fmt/format.h>

#include <algorithm>

#include "LevelFile.h"
#include "Selection.h"
#include "base/DateTime.h"
#include "board/content/DailyLevels.h"
#include "board/rows/LevelMap.h"
#include "modes/daily/DailyCalendar.h"
#include "modes/daily/DailyLibrary.h"

using engine::DateTime;

namespace game {

namespace {

constexpr int days = 366;  // of a leap year
constexpr int levels = 240, firstId = 1001;
// Every second level is a light one, above all the one after a hard one.
constexpr size_t hardness[] = {0, 1, 0, 1, 0, 2};
constexpr int wave = std::size(hardness);

LevelDraft Draw(MapMaker& maker, int fewestItems, int mostItems) {
  engine::Random& luck = maker.Luck();
  LevelDraft draft;
  draft.picture = maker.DrawPicture(luck.Int(LevelRules::lowest, LevelRules::highest));
  draft.below = maker.DrawRows(luck.Int(0, 3));
  std::vector<SpecialKind> kinds(std::begin(gems), std::end(gems));
  luck.Shuffle(kinds);
  kinds.resize(static_cast<size_t>(luck.Int(1, 3)));
  if (luck.Int(0, 5) == 0) kinds[0] = InStone(kinds[0]);
  int items = luck.Int(fewestItems, mostItems), count = static_cast<int>(kinds.size());
  for (int i = 0; i < count; ++i) {
    draft.goal.items[kinds[static_cast<size_t>(i)]] = items / count + (i < items % count ? 1 : 0);
    maker.Hide(draft.picture, kinds[static_cast<size_t>(i)], luck.Int(1, 2));
  }
  return draft;
}

// Three gems that lie at hand. Of many pictures the one on which a careful player most often needs three to
// five slides, whatever comes from below.
LevelDraft MakeLesson() {
  constexpr int pictures = 300, firstTries = 5, tries = 40;
  LevelTrial trial(LevelTrial::Mode::Daily, 1, AutoPlayer::Kind::Careful);
  auto countShort = [](const LevelTrial::Result& result) {
    return std::ranges::count_if(result.slides, [](int slides) { return 3 <= slides && slides <= 5; });
  };
  std::pair<std::ptrdiff_t, LevelDraft> best;
  for (uint64_t seed = 1; seed <= pictures; ++seed) {
    MapMaker maker(seed);
    LevelDraft draft;
    draft.picture = maker.DrawPicture(LevelRules::lowest);
    draft.goal.items[SpecialKind::Collect_1] = 3;
    maker.Hide(draft.picture, SpecialKind::Collect_1, 4);
    if (countShort(trial.Play(draft, firstTries, seed)) < firstTries - 1) continue;
    std::ptrdiff_t often = countShort(trial.Play(draft, tries, seed));
    if (often > best.first) best = {often, draft};
  }
  fmt::print("the lesson takes three to five slides in {} of {} tries\n", best.first, tries);
  return best.second;
}

std::string PathOf(std::string_view table) {
  return fmt::format("content/host/tables/Application.DailyChallenge.{}.json", table);
}

}  // namespace

void DailyBook::Make() {
  std::vector<std::string> library;
  auto add = [&](int id, const LevelDraft& draft) {
    MapDataItemB level{static_cast<int>(library.size()), id, LevelFile::TextOf(draft.goal.items),
                       LevelMap::Write(draft.picture), LevelMap::Write(draft.below)};
    library.push_back(engine::ToJson(level).Text());
  };
  add(DailyLibrary::lesson, MakeLesson());

  LevelTrial simple(LevelTrial::Mode::Daily, 1, AutoPlayer::Kind::Careless);
  auto first = Selection(
                   simple, [](MapMaker& maker) { return Draw(maker, 5, 7); }, 10'000)
                   .Choose({{.fewestWins = 90, .mostWins = 100, .levels = 3}});
  for (int i = 0; i < 3; ++i) add(DailyLibrary::lesson + 1 + i, first[0][static_cast<size_t>(i)].draft);

  LevelTrial usual(LevelTrial::Mode::Daily, 2, AutoPlayer::Kind::Careless);
  auto byHardness = Selection(
                        usual, [](MapMaker& maker) { return Draw(maker, 11, 24); }, 20'000)
                        .Choose({{.fewestWins = 68, .mostWins = 80, .levels = levels / wave * 3},
                                 {.fewestWins = 53, .mostWins = 67, .levels = levels / wave * 2},
                                 {.fewestWins = 40, .mostWins = 52, .levels = levels / wave}});
  for (int i = 0; i < levels; ++i) {
    std::vector<TriedDraft>& next = byHardness[hardness[i % wave]];
    add(firstId + i, next.back().draft);
    next.pop_back();
  }
  LevelFile::Write(PathOf("dc_level_lib"), "data_level_config", library);

  // When all have had their day, those of the spring come again; so the same one is months away.
  std::vector<std::string> calendar;
  constexpr int again = 60;
  for (int day = 0; day < days; ++day) {
    DataChallengeItemB entry{DayNumber(DateTime(2028, 1, 1).AddDays(day)),
                             firstId + (day < levels ? day : day - levels + again)};
    calendar.push_back(engine::ToJson(entry).Text());
  }
  LevelFile::Write(PathOf("dc_level_sequence"), "data_challenge_level", calendar);
}

}  // namespace game

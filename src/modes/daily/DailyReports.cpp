#include "modes/daily/DailyReports.h"

#include <fmt/format.h>

#include <numeric>

#include "app/Tools.h"
#include "board/model/CurrentBoard.h"
#include "host/PlatformBridge.h"
#include "modes/level/PlayedLevel.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

using engine::Json;

namespace game {

namespace {

constexpr std::string_view steps[] = {
    "unlock",        "tutorial_enter", "tutorial_open", "tutorial_collect_1", "tutorial_collect_3",
    "tutorial_pass", "level_1_enter",  "level_1_pass"};
constexpr std::string_view events[] = {"Start", "Quit", "Replay", "Fail", "Pass"};

int FreeRows() { return CurrentBoard::FreeRows(); }

}  // namespace

void DailyReports::Load() {
  _steps.Load();
  _hasEntered.Load();
  _days.Load();
}

void DailyReports::Took(Step step) {
  if (_steps.Add(static_cast<int>(step)))
    Reports::Get().Event("DC_Tutorial", Json::Object({{"step", steps[static_cast<size_t>(step)]}}));
}

void DailyReports::Level(Event event, const PlayedLevel& level, const LevelFacts& facts) {
  const LevelFigures& figures = level.figures;
  Json values = Json::Object({{"AudienceAbilityGrade", PlayerProfile::AudienceAbilityGrade()},
                              {"FuuuScriptID", level.Script()},
                              {"LevelDate", facts.date},
                              {"LevelID", facts.id},
                              {"LevelCountLifetime", facts.days},
                              {"PlayTimesLifetime", facts.levels},
                              {"StartTimes", facts.tries},
                              {"IsTodayDC", facts.isToday}});
  if (event == Event::Start) {
    values.Set("Entrance", facts.entrance);
  } else {
    values.Set("Steps", figures.slides);
    values.Set("TimeSpend", figures.seconds);
    values.Set("NearlyDieTimes1", figures.escapes);
    values.Set("GoldBlockTimes", figures.goldRewards);
    values.Set("FragmentTimes",
               std::accumulate(figures.hardFragments.begin(), figures.hardFragments.end(), 0));
    values.Set("ContinueEntranceTimes", figures.secondChancesOffered);
    values.Set("ContinueTimes", figures.secondChancesTaken);
    values.Set("ContinueRvCtr", PlayerProfile::ShareForSecondChance());
    if (event == Event::Pass) {
      values.Set("FuuuLineTarget", FreeRows());
      values.Set("PlayTimes", facts.tries);
    } else {
      values.Set("FuuuGemTarget", level.HowFar().missing);
    }
  }
  Reports::Get().Event(fmt::format("DC_Level_{}", events[static_cast<size_t>(event)]), values);
}

void DailyReports::LevelForRules(Event event, const PlayedLevel& level) {
  Reports& reports = Reports::Get();
  std::string script = std::to_string(level.Script());
  if (event == Event::Start) return reports.RuleEvent("dc_level_start", script);
  constexpr std::string_view words[] = {"", "quit", "replay", "fail", "pass"};
  std::string_view word = words[static_cast<size_t>(event)];
  std::string seconds = Tools::ToString(level.figures.seconds);
  reports.RuleEvent(fmt::format("dc_level_{}", word), script);
  if (event == Event::Pass) {
    reports.RuleEvent("dc_pass_space_line_num", std::to_string(FreeRows()));
  } else {
    reports.RuleEvent(fmt::format("dc_{}_miss_target_num", word), std::to_string(level.HowFar().missing));
  }
  reports.RuleEvent(fmt::format("dc_level_{}_time", word), seconds);
  reports.RuleEvent(fmt::format("dc_level_{}_step", word), std::to_string(level.figures.slides));
  reports.RuleEvent("dc_level_over_duration", seconds);
  reports.RuleEvent("dc_level_over");
}

void DailyReports::RoundIsOver(double seconds) {
  Reports& reports = Reports::Get();
  for (CountedRounds rounds : {CountedRounds::AnyMode, CountedRounds::DailyChallenge}) {
    reports.RoundPlayed(rounds);
    reports.TimePlayed(rounds, static_cast<int>(seconds));
  }
}

void DailyReports::DayBegan() {
  std::vector<int>& days = _days.Get();
  days.push_back(0);
  if (days.size() > 3) days.erase(days.begin());
  _days.StoreAlways();
}

void DailyReports::Played() {
  if (_days->empty()) _days->push_back(0);
  _days->back() = 1;
  _days.StoreAlways();
}

void DailyReports::Entered() {
  if (_hasEntered == 1) return;
  _hasEntered.Set(1);
  PlatformBridge::SetCustomUserPropertyDoubleImmediately("dc_like_by_entrance", 1);
}

}  // namespace game

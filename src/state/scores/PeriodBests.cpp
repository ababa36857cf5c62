#include "state/scores/PeriodBests.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "app/Tools.h"
#include "state/neighbours/Reports.h"
#include "state/store/StoredValue.h"

namespace game {

using engine::DateTime;

namespace {

constexpr Stored<std::vector<ScoreInfo>> storedBests{"SCORE_INFO"};
constexpr Stored<int> storedLastRound{"LAST_ROUND_SCORE"};
const DateTime initTime(1970, 1, 1);

size_t PlaceOf(BestScoreType period) { return static_cast<size_t>(period); }

}  // namespace

std::string_view NameOf(BestScoreType period) {
  switch (period) {
    case BestScoreType::daily:
      return "daily";
    case BestScoreType::weekly:
      return "weekly";
    case BestScoreType::monthly:
      return "monthly";
    case BestScoreType::yearly:
      return "yearly";
    case BestScoreType::all_time:
      return "all_time";
    default:
      return "None";
  }
}

PeriodBests::PeriodBests() {
  std::vector<ScoreInfo> stored = storedBests.Get();
  for (size_t i = 0; i < _periods.size(); ++i) {
    _periods[i] = i < stored.size() ? stored[i] : ScoreInfo{};
    _periods[i].CurBestScoreType = static_cast<BestScoreType>(i);
  }
  _lastRoundScore = storedLastRound.Get();
}

bool PeriodBests::IsOver(const ScoreInfo& info) {
  DateTime now = DateTime::Now();
  switch (info.CurBestScoreType) {
    case BestScoreType::daily:
      return !Tools::IsSameDay(info.CurBeatDate, now);
    case BestScoreType::weekly:
      return !Tools::IsSameWeek(info.CurBeatDate, now, engine::Weekday::Monday);
    case BestScoreType::monthly:
      return !Tools::IsSameMonth(info.CurBeatDate, now);
    case BestScoreType::yearly:
      return !Tools::IsSameYear(info.CurBeatDate, now);
    default:
      return false;
  }
}

void PeriodBests::EndOldPeriods() {
  bool hasChanged = false;
  for (ScoreInfo& info : _periods) {
    if (info.CurBestScore == 0 || !IsOver(info)) continue;
    Restart(info, 0);
    hasChanged = true;
  }
  if (hasChanged) Save();
}

void PeriodBests::CountRound(int score, int rounds) {
  bool hasChanged = false;
  for (ScoreInfo& info : _periods) {
    if (IsOver(info)) {
      Restart(info, score);
      hasChanged = true;
      continue;
    }
    if (info.CurBestScoreType == BestScoreType::daily) KeepLastRoundScore(score);
    hasChanged |= Beat(info, score, rounds);
  }
  if (hasChanged) Save();
}

void PeriodBests::Restart(ScoreInfo& info, int score) {
  KeepLastRoundScore(0);
  info.PrevBestScore = 0;
  info.CurBestScore = score;
  info.CurBeatDate = DateTime::Now();
  info.PrevBeatDate = initTime;
}

bool PeriodBests::Beat(ScoreInfo& info, int score, int rounds) {
  if (info.CurBestScore == 0) {
    info.CurBestScore = score;
    info.CurBeatDate = DateTime::Now();
    return true;
  }
  if (info.CurBestScore >= score) return false;
  Report(info, score, rounds);
  info.PrevBeatDate = info.CurBeatDate;
  info.LastRecordBreakingGameCount = rounds;
  info.PrevBestScore = info.CurBestScore;
  info.CurBestScore = score;
  info.CurBeatDate = DateTime::Now();
  return true;
}

void PeriodBests::Report(const ScoreInfo& info, int score, int rounds) {
  std::string period(NameOf(info.CurBestScoreType));
  Reports::Get().RuleEvent("beat_" + period + "_best_score", std::to_string(score));

  float growth = static_cast<float>(score - info.CurBestScore) / static_cast<float>(info.CurBestScore);
  int days = info.CurBeatDate == DateTime() ? 0 : Tools::DiffDays(info.CurBeatDate, DateTime::Now());
  Reports::Get().Event("Beat_Best_Score",
                       engine::Json::Object({{"type", period},
                                             {"CurrentBestScore", score},
                                             {"IntervalRound", rounds - info.LastRecordBreakingGameCount},
                                             {"BestScoreGrowth", std::nearbyint(growth * 10) / 10},
                                             {"intervalDay", days},
                                             {"sumRoundCount", rounds}}));
}

void PeriodBests::RaiseAllTimeBest(int score) {
  int& best = _periods.back().CurBestScore;
  best = std::max(best, score);
}

int PeriodBests::Of(BestScoreType period) const {
  return PlaceOf(period) < _periods.size() ? _periods[PlaceOf(period)].CurBestScore : 0;
}
std::vector<BestGoal> PeriodBests::All() const {
  std::vector<BestGoal> list;
  for (const ScoreInfo& info : _periods) list.push_back({info.CurBestScoreType, info.CurBestScore});
  return list;
}
bool PeriodBests::IsAboveAll(int score) const { return score > Of(BestScoreType::all_time); }

BestGoal PeriodBests::GoalOfNewRound(double maxGap) const {
  BestGoal goal;
  if (_lastRoundScore != 0) {
    double share = 1 - maxGap;
    double limit = share > 0 ? std::trunc(_lastRoundScore / share) : std::numeric_limits<double>::max();
    for (const ScoreInfo& info : _periods) {
      if (info.CurBestScore > 0 && info.CurBestScore <= limit)
        goal = {info.CurBestScoreType, info.CurBestScore};
    }
  }
  return goal.period == BestScoreType::None ? NextAbove(0) : goal;
}

BestGoal PeriodBests::NextAbove(int score) const {
  BestGoal next;
  for (const ScoreInfo& info : _periods) {
    if (info.CurBestScore <= score) continue;
    // Of two equal bests the longer period's counts more.
    if (next.period == BestScoreType::None || info.CurBestScore <= next.score)
      next = {info.CurBestScoreType, info.CurBestScore};
  }
  return next;
}

BestScoreType PeriodBests::TakeBeaten(int score, std::span<bool> beaten) const {
  BestScoreType longest = BestScoreType::None;
  for (const ScoreInfo& info : _periods) {
    bool& isKnown = beaten[PlaceOf(info.CurBestScoreType)];
    if (isKnown || info.CurBestScore == 0 || info.CurBestScore >= score) continue;
    isKnown = true;
    longest = info.CurBestScoreType;
  }
  return longest;
}

void PeriodBests::KeepLastRoundScore(int score) {
  _lastRoundScore = score;
  storedLastRound.Set(score);
}
void PeriodBests::Save() const { storedBests.Set({_periods.begin(), _periods.end()}); }

}  // namespace game

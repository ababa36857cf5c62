#include "board/model/BoardTables.h"

#include <fmt/format.h>

#include <utility>

#include "app/Tools.h"
#include "base/Failure.h"
#include "board/model/ConfigTableLoader.h"
#include "host/topics/Topic.h"
#include "state/GameGlobals.h"

namespace game {

double LengthRateTable::NextRatio() {
  if (DifficultyStepLengthRatio.empty()) return 1;
  _currentIndex %= DifficultyStepLengthRatio.size();
  return DifficultyStepLengthRatio[_currentIndex++];
}

namespace {

// From the share of each row or length to the sum of the shares up to it, in percent.
int Percent(int shares, int sum) {
  return sum == 0 ? 100 : Tools::ChinaRound(100 * static_cast<float>(shares) / static_cast<float>(sum));
}

void SumUp(std::vector<LengthRateItem>& rows) {
  for (LengthRateItem& row : rows) {
    int one = row.rate_1, two = one + row.rate_2, three = two + row.rate_3, all = three + row.rate_4;
    row.rate_1 = Percent(one, all);
    row.rate_2 = Percent(two, all);
    row.rate_3 = Percent(three, all);
    row.rate_4 = 100;
  }
}

void SumUp(std::vector<SPCItem>& rows) {
  for (int SPCItem::*rate : {&SPCItem::rate_die, &SPCItem::rate_notDie}) {
    int all = 0, sum = 0;
    for (const SPCItem& row : rows) all += row.*rate;
    for (SPCItem& row : rows) row.*rate = Percent(sum += row.*rate, all);
  }
}

void SumUp(auto& /*rows*/) {}  // the others hold no shares

// One that is missing, empty or damaged costs its tuning, not the game.
template <class Table>
void Load(Table& table, const std::string& address) {
  auto rows = ConfigTableLoader::LoadTable<Table>(address).data;
  if (rows.empty()) return engine::TellFailure(address + ": expected rows; rounds go on without them");
  SumUp(rows);
  table.data = std::move(rows);
}

}  // namespace

void BoardTables::LoadTables() {
  Load(HangNumByScore, "data_hangNumByScore");
  Load(UnitScore, "data_unitScore");
  Load(SPC, "data_SPC_rate");
  Load(LengthRate, GameGlobals::LengthTableName);
  LoadLevels(1);
  LoadProtection(1);
  Topic("topic-8dv0oy1l8")
      .Read("difficulty_step_length_ratio/difficulty_step_length_ratio", LengthRate.DifficultyStepLengthRatio,
            {1, 1, 1, 1, 1, 1});
}

void BoardTables::LoadLevels(int level) { Load(Level, fmt::format("data_level_{}", level)); }
void BoardTables::LoadLengths(int difficulty) { Load(LengthRate, fmt::format("data_length_{}", difficulty)); }
void BoardTables::LoadProtection(int level) { Load(SP, fmt::format("data_SP_D_{}", level)); }

int BoardTables::UnitScoreFor(int score) {
  const UnitScoreItem* row = UnitScore.ForScore(score);
  return row ? row->score_unit : 1;
}

int BoardTables::LevelForScore(int score) {
  int level = 1;
  for (const LevelItem& row : Level.data)
    if (row.score <= score) level = row.level;
  return level;
}

int BoardTables::ScoreForLevel(int level) {
  for (const LevelItem& row : Level.data)
    if (row.level == level) return row.score;
  return 0;
}

int BoardTables::ScoreForNextLevel(int level) {
  for (const LevelItem& row : Level.data)
    if (row.level == level + 1) return row.score;
  return Level.data.empty() ? 0 : Level.data.back().score;
}

void BoardTables::ResetTables() {
  HangNumByScore = {};
  UnitScore = {};
  SPC = {};
  LengthRate = {};
  Level = {};
  SP = {};
}

}  // namespace game

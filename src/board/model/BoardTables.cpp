#include "board/model/BoardTables.h"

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

void SumUp(LengthRateItem& row) {
  int one = row.rate_1, two = one + row.rate_2, three = two + row.rate_3, all = three + row.rate_4;
  row.rate_1 = Percent(one, all);
  row.rate_2 = Percent(two, all);
  row.rate_3 = Percent(three, all);
  row.rate_4 = 100;
}

void SumUp(std::vector<SPCItem>& rows, int SPCItem::*rate) {
  int all = 0, sum = 0;
  for (const SPCItem& row : rows) all += row.*rate;
  for (SPCItem& row : rows) row.*rate = Percent(sum += row.*rate, all);
}

}  // namespace

void BoardTables::LoadTables() {
  // One that is empty or damaged costs its tuning, not the game.
  auto load = []<class Table>(Table& table, const std::string& address) {
    table.data = ConfigTableLoader::LoadTable<Table>(address).data;
    if (table.data.empty()) engine::TellFailure(address + ": expected rows; rounds go on without this table");
  };
  load(HangNumByScore, "data_hangNumByScore");
  load(UnitScore, "data_unitScore");
  load(SPC, "data_SPC_rate");
  load(LengthRate, GameGlobals::LengthTableName);
  load(Level, "data_level_1");
  load(SP, "data_SP_D_1");
  Topic("topic-8dv0oy1l8")
      .Read("difficulty_step_length_ratio/difficulty_step_length_ratio", LengthRate.DifficultyStepLengthRatio,
            {1, 1, 1, 1, 1, 1});
  for (LengthRateItem& row : LengthRate.data) SumUp(row);
  SumUp(SPC.data, &SPCItem::rate_die);
  SumUp(SPC.data, &SPCItem::rate_notDie);
}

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

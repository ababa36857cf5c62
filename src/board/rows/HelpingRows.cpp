#include "board/rows/HelpingRows.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>

#include "board/model/BoardTables.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/LineStrategy.h"
#include "board/rows/ConfiguredLists.h"
#include "board/rows/RowGeneration.h"
#include "board/rows/RowHardness.h"
#include "board/rules/Board.h"
#include "state/LogTag.h"
#include "state/records/RoundStatus.h"

namespace game {

namespace {

constexpr LogTag note("======== ContinuousFitStrategies ");

// How many helping rows a new player gets now; mostly none.
int DrawForNewPlayer(const PlayedRound& round, int bestScore) {
  const std::vector<SPItem>& rows = BoardTables::SP.data;
  int slides = round.counts.slides;
  if (rows.empty() || bestScore >= rows.back().bestScore_max) return 0;
  bool isAtTop = round.board.IsAtTop();
  int chance = 0;
  for (const SPItem& row : rows) {
    if (bestScore < row.bestScore_min || bestScore >= row.bestScore_max) continue;
    for (const SPItem::Band& band : row.Bands()) {
      if (slides < band.from || slides >= band.to) continue;
      chance = isAtTop ? band.rateDie : band.rateNotDie;
      break;
    }
  }
  if (chance <= 0 || chance < round.random.Int(0, 100)) return 0;
  int drawn = round.random.Int(0, 100);
  for (const SPCItem& row : BoardTables::SPC.data)
    if ((isAtTop ? row.rate_die : row.rate_notDie) >= drawn) return row.combo_num;
  return 0;
}

}  // namespace

bool HelpingRows::TakeDue(const PlayedRound& round) {
  // Rows that refill a low stack come without a slide. With the strategy open each is made for the board as
  // it lies: it would clear at once, the next one would come, and the player would never have his turn.
  if (LineStrategy::Get().IsOn() && RowGeneration::IsStackLow(round)) return false;
  std::shared_ptr<RowHardness> hardness = rowHardness.Share();
  bool isDue = hardness->isOn ? TakeByConfig(round, *hardness) : TakeAsNewPlayer(round);
  if (isDue) BoardScreen::Current().ShowToast("fit干扰");
  return isDue;
}

void HelpingRows::Clear() { _owedToNewPlayer = _owedByStreak = 0; }

bool HelpingRows::TakeAsNewPlayer(const PlayedRound& round) {
  if (!round.player.isInGuide && _owedToNewPlayer <= 0) {
    _owedToNewPlayer = DrawForNewPlayer(round, round.player.bestScore);
    // A low stack needs less help: one row, every other time.
    if (_owedToNewPlayer > 0 && round.board.StackHeight() <= RowGeneration::WantedHeight(round.player) - 2)
      _owedToNewPlayer = round.random.Int(0, 100) >= 50 ? 1 : 0;
    LogHelper::Log("新手保护连消行数", _owedToNewPlayer);
  }
  if (_owedToNewPlayer <= 0) return false;
  --_owedToNewPlayer;
  ++round.counts.fits.chances;
  return true;
}

bool HelpingRows::TakeByConfig(const PlayedRound& round, const RowHardness& hardness) {
  if (_owedByStreak > 0) {
    --_owedByStreak;
    note("连续fit剩余次数: {}", _owedByStreak);
    return true;
  }
  if (!Draw(round, hardness)) return false;
  ++round.counts.fits.chances;
  return true;
}

namespace {

// The chance falls as the round goes on, faster for better players, down to a last rest.
double ChanceOf(const PlayedRound& round, int bestScore, const RowHardness& hardness) {
  int step = hardness.scorePerStep > 0 ? bestScore / hardness.scorePerStep : 0;
  const RowHardness::Help& help = round.board.IsAtTop() ? hardness.atTop : hardness.below;
  float rest = help.rests ? EntryOf(*help.rests, step, help.rest) : help.rest;
  float declined = static_cast<float>(round.counts.slides) * EntryOf(help.declines, step, 0);
  if (hardness.decline == "exp") return (std::exp(-static_cast<double>(declined)) + rest) * help.scale;
  if (hardness.decline == "linear") return (declined + rest) * help.scale;
  return 0;
}

// From what the streak is drawn, for developers.
void TellDraw(const RowHardness::Streak& streak, size_t place) {
  note("分数区间: {}", fmt::join(streak.scores, ","));
  note("系数: {}", fmt::join(streak.chances, ","));
  note("当前分数所在位置: {}", place);
  note("fit次数区间: {}", fmt::join(streak.rows, ","));
}

// How many more come after this one.
int DrawStreak(const PlayedRound& round, const RowHardness& hardness) {
  const std::vector<RowHardness::Streak>& all = hardness.streaks;
  if (all.empty()) return 0;
  const RowHardness::Streak& streak = all[static_cast<size_t>(round.player.rounds) % all.size()];
  auto step = std::ranges::find_if(streak.scores, [&](int score) { return score >= round.player.score; });
  size_t place = static_cast<size_t>(step - streak.scores.begin());
  if (step == streak.scores.end()) place = streak.chances.size() - 1;  // beyond the last step
  TellDraw(streak, place);
  if (place >= streak.chances.size()) return 0;
  if (round.random.Real() > streak.chances[place]) {
    note("未命中连续fit");
    return 0;
  }
  note("命中连续fit");
  const std::vector<int>& range = streak.rows;
  if (range.size() != 2 || range[0] > range[1]) return 0;
  int rows = round.random.Int(range[0], range[1]);
  ++round.counts.fits.series;
  round.counts.fits.rowsInSeries += rows;
  return rows;
}

}  // namespace

bool HelpingRows::Draw(const PlayedRound& round, const RowHardness& hardness) {
  if (round.counts.slides == 0 || LineStrategy::Get().IsOnThisRound()) return false;
  double drawn = round.random.Real();
  double chance = ChanceOf(round, round.player.bestScore, hardness);
  int& rescues = round.counts.fits.rescues;
  bool isRescue = LineStrategy::Get().RaiseHelpChance(rescues, round.board.FreeRows(), chance);
  if (round.player.isInGuide || drawn > chance) return false;
  if (isRescue) {
    ++rescues;
    LogHelper::Log("GameStrategyManager-------- 增加了使用解救fit的次数，当前次数为：", rescues);
  }
  note("开始获取连续fit次数");
  _owedByStreak = DrawStreak(round, hardness);
  note("获取到的连续fit次数: {}", _owedByStreak);
  return true;
}

}  // namespace game

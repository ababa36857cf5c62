#include "menus/calendar/DailyHeader.h"

#include "app/Tools.h"
#include "base/Answered.h"
#include "board/model/CurrentBoard.h"
#include "modes/daily/DailyProgress.h"
#include "modes/daily/DailyRound.h"
#include "modes/level/PlayedLevel.h"
#include "screen/board/BlockItem.h"
#include "screen/board/BlockViews.h"
#include "screen/effects/BlockTips.h"
#include "screen/effects/EffectController.h"
#include "state/GameGlobals.h"
#include "state/records/SpecialKind.h"

using engine::Task;

namespace game {

namespace {

constexpr double pauseBeforeTip = 0.5;
constexpr std::string_view gemTip = "collect-gems", stoneTip = "stone-tip";

DailyProgress& Progress() { return DailyProgress::Instance(); }

}  // namespace

void DailyHeader::ShowGoal(const PlayedLevel& level) {
  LevelHeader::ShowGoal(level);
  engine::DateTime date = DailyRound::Instance().Day();
  month->Say(Tools::GetAbbreviationForMonth(date.Month()));
  day->Say(std::to_string(date.Day()));
}

// In the lesson, what a gem is; later, once, what a stone is.
Task<> DailyHeader::Explain() {
  if (Progress().IsLesson()) {
    if (std::vector<int> gems = CellsToCollect(); !gems.empty()) co_await ExplainBlock(gems.back(), gemTip);
  } else if (int stone = CurrentBoard::FindTopStone(); stone >= 0 && Progress().TakeStoneTip()) {
    co_await ExplainBlock(stone, stoneTip);
  }
}

Task<> DailyHeader::ExplainNewsOfDay() {
  constexpr Stored<int> knowsGems{"isOpenCollectTipsLevel"}, knowsStones{"isOpenStoneTipsLevel"};
  int level = Progress().visits.Level();
  bool isGem = level == 0;
  if (!isGem && level != 2) co_return;
  const Stored<int>& known = isGem ? knowsGems : knowsStones;
  std::vector<int> cells = isGem ? CellsToCollect() : CurrentBoard::CellsOfKind(SpecialKind::Stone);
  if (cells.empty() || known.Get() == 1) co_return;
  known.Set(1);
  co_await ExplainBlock(cells.back(), isGem ? gemTip : stoneTip);
}

// Until the player taps.
Task<> DailyHeader::ExplainBlock(int cell, std::string_view words) {
  co_await engine::Seconds(pauseBeforeTip);
  auto board = GameGlobals::PlayDialog<BlockViews>();
  auto effects = GameGlobals::CurEffectController<EffectController>();
  if (!effects || !board || !board->GetBlockItemByPosIndex(cell)) co_return;
  if (words == gemTip) Progress().reports.Took(DailyReports::Step::tutorial_open);
  co_await engine::Answered(
      [&](engine::Answer closed) { effects->Get<BlockTips>().Explain(cell, words, std::move(closed)); });
}

void DailyHeader::Leave() { DailyRound::Instance().Leave(); }
void DailyHeader::ReplayTapped() { DailyRound::Instance().RestartTapped(); }
void DailyHeader::Replay() { DailyRound::Instance().Restart(); }

}  // namespace game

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

using engine::Task;

namespace game {

namespace {

constexpr double pauseBeforeTip = 0.5;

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
  std::vector<int> cells;
  if (Progress().IsLesson()) {
    for (auto& [kind, count] : Level().Goal().items) cells = CurrentBoard::CellsOfKind(kind);
  } else if (int stone = CurrentBoard::FindTopStone(); stone >= 0 && Progress().TakeStoneTip()) {
    cells = {stone};
  }
  if (cells.empty()) co_return;
  co_await engine::Seconds(pauseBeforeTip);
  auto board = GameGlobals::PlayDialog<BlockViews>();
  auto effects = GameGlobals::CurEffectController<EffectController>();
  const BlockItem* block = board ? board->GetBlockItemByPosIndex(cells.back()) : nullptr;
  if (!block || !effects) co_return;
  bool isLesson = Progress().IsLesson();
  if (isLesson) Progress().reports.Took(DailyReports::Step::tutorial_open);
  std::string_view words = isLesson ? "collect-gems" : "stone-tip";
  co_await engine::Answered([&](engine::Answer closed) {
    effects->Get<BlockTips>().Explain(cells.back(), words, std::move(closed));
  });
}

void DailyHeader::Leave() { DailyRound::Instance().Leave(); }
void DailyHeader::ReplayTapped() { DailyRound::Instance().RestartTapped(); }
void DailyHeader::Replay() { DailyRound::Instance().Restart(); }

}  // namespace game

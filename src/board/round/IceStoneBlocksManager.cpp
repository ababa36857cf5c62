/*
 * Picks the blocks that turn to ice or stone, has the change shown, and explains each kind the
 * first time it appears. The picked cells are settled and saved before the screen is asked, so the
 * animations only follow what already holds.
 */
#include "board/round/IceStoneBlocksManager.h"

#include "board/BoardModel.h"
#include "board/Requests.h"
#include "board/round/BlockModelManager.h"
#include "board/round/IdleStep.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"

using engine::Task;

namespace game {

Task<> IceStoneBlocksManager::GenerateIceStoneBlocks() {
  // Noted before the first wait, during which the player may slide again.
  int slides = BlockModelManager::Instance().Slides();
  co_await ShowSplitTip();
  std::vector<int> ice = BoardModel::PickIceBlocks();
  // Stone gets its turn only when no ice was picked, so one call never brings both.
  std::vector<int> stone = ice.empty() ? BoardModel::PickStoneBlock() : std::vector<int>();
  GameGlobals::CurGameStatus.IceChanceNum += static_cast<int>(ice.size());
  // The round was saved before: whoever leaves now must not come back to a board without them. After another
  // slide it is saved anyway.
  bool isNew = !ice.empty() || !stone.empty();
  if (isNew && BlockModelManager::Instance().Slides() == slides) IdleStep::SaveData();
  if (!ice.empty()) co_await ShowIce(ice);
  if (!stone.empty()) co_await ShowStone(stone);
}

Task<> IceStoneBlocksManager::GenerateIceBlocks(std::vector<int> cells) {
  co_await ShowSplitTip();
  if (!cells.empty()) co_await ShowIce(cells);
}

Task<> IceStoneBlocksManager::ShowSplitTip() {
  // -1 stands for a tip that isn't due as well as for a board without bronze; in the latter case
  // it stays due.
  int bronze = PlayerProfile::ShouldShowSplitTip() ? BoardModel::FirstBronzeCell() : -1;
  if (bronze < 0) co_return;
  PlayerProfile::MarkSplitTipShown();
  co_await Ask(ExplainBronze{bronze});
}

Task<> IceStoneBlocksManager::ShowIce(std::vector<int> cells) {
  LogHelper::Log("应该生成冰块了");
  co_await Ask(Freeze{std::move(cells)});
  if (!PlayerProfile::ShouldShowIceTip()) co_return;
  // Marked before the wait, so that another call in the meantime doesn't explain it twice.
  PlayerProfile::MarkIceTipShown();
  co_await Ask(ExplainIce{});
}

Task<> IceStoneBlocksManager::ShowStone(std::vector<int> cells) {
  co_await Ask(TurnToStone{std::move(cells)});
  if (!PlayerProfile::ShouldShowStoneTip()) co_return;
  PlayerProfile::MarkStoneTipShown();
  co_await Ask(ExplainStone{});
}

}  // namespace game

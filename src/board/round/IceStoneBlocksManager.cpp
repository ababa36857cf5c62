#include "board/round/IceStoneBlocksManager.h"

#include "board/BoardModel.h"
#include "board/round/BlockModelManager.h"
#include "board/round/IdleStep.h"
#include "buses/MessageQueue.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"

using engine::Task;

namespace game {

Task<> IceStoneBlocksManager::GenerateIceStoneBlocks() {
  int slides = BlockModelManager::Instance().Slides();
  co_await ShowSplitTip();
  std::vector<int> ice = BoardModel::PickIceBlocks();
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
  int bronze = PlayerProfile::ShouldShowSplitTip() ? BoardModel::FirstBronzeCell() : -1;
  if (bronze < 0) co_return;
  PlayerProfile::MarkSplitTipShown();
  _splitTipEffEnd.Expect();
  MessageQueue::Post<EffectMessage>(EffectMessage::SplitTipEffStart, bronze);
  co_await _splitTipEffEnd.Arrival();
}

Task<> IceStoneBlocksManager::ShowIce(std::vector<int> cells) {
  LogHelper::Log("应该生成冰块了");
  _iceEffEnd.Expect();
  MessageQueue::Post<EffectMessage>(EffectMessage::IceEffStart, cells);
  co_await _iceEffEnd.Arrival();
  if (!PlayerProfile::ShouldShowIceTip()) co_return;
  PlayerProfile::MarkIceTipShown();
  _iceTipEffEnd.Expect();
  MessageQueue::Post<EffectMessage>(EffectMessage::IceTipEffStart);
  co_await _iceTipEffEnd.Arrival();
}

Task<> IceStoneBlocksManager::ShowStone(std::vector<int> cells) {
  _stoneEffEnd.Expect();
  MessageQueue::Post<EffectMessage>(EffectMessage::StoneEffStart, cells);
  co_await _stoneEffEnd.Arrival();
  if (!PlayerProfile::ShouldShowStoneTip()) co_return;
  PlayerProfile::MarkStoneTipShown();
  _stoneTipEffEnd.Expect();
  MessageQueue::Post<EffectMessage>(EffectMessage::StoneTipEffStart);
  co_await _stoneTipEffEnd.Arrival();
}

}  // namespace game

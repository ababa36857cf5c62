#include "screen/debug/BlockHintInfo.h"

#include "app/Messenger.h"
#include "board/model/CurrentBoard.h"
#include "host/PlatformBridge.h"
#include "scene/Object.h"
#include "screen/board/BlockItem.h"
#include "screen/board/BlockViews.h"
#include "state/GameGlobals.h"

namespace game {

void BlockHintInfo::Started() {
  if (PlatformBridge::isDebug())
    Messenger::AddListener<Cells>(GameGlobals::UpdateBlocksHintInfo,
                                  {this, &BlockHintInfo::UpdateBlocksHintInfo});
}

void BlockHintInfo::Destroyed() {
  Messenger::RemoveListener<Cells>(GameGlobals::UpdateBlocksHintInfo,
                                   {this, &BlockHintInfo::UpdateBlocksHintInfo});
}

void BlockHintInfo::UpdateBlocksHintInfo(const Cells& cells) {
  BlockViews* views = Owner().Get<BlockViews>();
  for (int cell = 0; views && cell < CurrentBoard::GetBoard().Cells(); ++cell) {
    BlockItem* item = views->GetBlockItemByPosIndex(cell);
    if (!item) continue;
    bool isHint = cells.first.contains(cell), makesLower = cells.second.contains(cell);
    item->SetInfo(isHint && makesLower ? "both" : isHint ? "hint" : makesLower ? "reduce" : "");
  }
}

}  // namespace game

#include "screen/debug/BlockHintInfo.h"

#include "board/Announcements.h"
#include "board/model/CurrentBoard.h"
#include "buses/Announce.h"
#include "host/PlatformBridge.h"
#include "scene/Object.h"
#include "screen/board/BlockItem.h"
#include "screen/board/BlockViews.h"

namespace game {

void BlockHintInfo::Started() {
  if (PlatformBridge::isDebug())
    On<BlocksWorthAPush>(Owner(), [this](const BlocksWorthAPush& cells) { Write(cells); });
}

void BlockHintInfo::Write(const BlocksWorthAPush& cells) {
  BlockViews* views = Owner().Get<BlockViews>();
  for (int cell = 0; views && cell < CurrentBoard::GetBoard().Cells(); ++cell) {
    BlockItem* item = views->GetBlockItemByPosIndex(cell);
    if (!item) continue;
    auto place = static_cast<size_t>(cell);
    bool isHint = cells.hints[place], makesLower = cells.lowerStacks[place];
    item->SetInfo(isHint && makesLower ? "both" : isHint ? "hint" : makesLower ? "reduce" : "");
  }
}

}  // namespace game

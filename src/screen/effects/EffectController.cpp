#include "screen/effects/EffectController.h"

#include "board/BoardModel.h"
#include "screen/decor/Man.h"
#include "state/GameGlobals.h"

namespace game {

void EffectController::ShowManEffByName(std::string_view name, int) {
  if (BoardModel::HasScriptedRows() || GameGlobals::IsMiniGameScene()) return;
  if (Man* man = topUI ? topUI->GetBelow<Man>() : nullptr) man->React(name);
}

}  // namespace game

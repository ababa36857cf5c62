#include "screen/effects/EffectController.h"

#include "screen/decor/Man.h"

namespace game {

void EffectController::ShowManEffByName(std::string_view name, int) {
  if (Man* man = topUI ? topUI->GetBelow<Man>() : nullptr) man->React(name);
}

}  // namespace game

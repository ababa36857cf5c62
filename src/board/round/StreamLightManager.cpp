/*
 * Runs an endless routine that waits, lights up the blocks with the last missing item and darkens
 * them again. A filled _posList means that light may be on.
 */
#include "board/round/StreamLightManager.h"

#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/BoardScreen.h"
#include "state/neighbours/Journey.h"

namespace game {

namespace {
constexpr double pauseBefore = 7, lightTime = 6;  // seconds
}

void StreamLightManager::StartShowStreamLight() {
  // Ends an earlier routine first, so that two never run side by side.
  StopShowStreamLight();
  _routine = Run(ShowAgainAndAgain());
}

void StreamLightManager::StopShowStreamLight() {
  Stop(_routine);
  HideLight();
}

engine::Task<> StreamLightManager::ShowAgainAndAgain() {
  for (;;) {
    co_await engine::Seconds(pauseBefore);
    // Looked up anew each time, since blocks may have moved or gone.
    _posList = CurrentBoard::CellsOfKind(Journey::Get().Level().LastMissingItem());
    if (!_posList.empty()) co_await Ask(LightUp{_posList});
    co_await engine::Seconds(lightTime);
    HideLight();
  }
}

void StreamLightManager::HideLight() {
  if (!_posList.empty()) BoardEffects::Current().HideStreamLight();
  _posList.clear();
}

}  // namespace game

#include "board/round/LastItemLight.h"

#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/BoardScreen.h"
#include "state/neighbours/Journey.h"

namespace game {

namespace {
constexpr double pauseBefore = 7, lightTime = 6;  // seconds
}

void LastItemLight::Begin() {
  End();
  _routine = Run(ShineAgainAndAgain());
}

void LastItemLight::End() {
  Stop(_routine);
  HideLight();
}

engine::Task<> LastItemLight::ShineAgainAndAgain() {
  for (;;) {
    co_await engine::Seconds(pauseBefore);
    _lit = CurrentBoard::CellsOfKind(Journey::Get().Level().LastMissingItem());
    if (!_lit.empty()) co_await Ask(LightUp{_lit});
    co_await engine::Seconds(lightTime);
    HideLight();
  }
}

void LastItemLight::HideLight() {
  if (!_lit.empty()) BoardEffects::Current().HideStreamLight();
  _lit.clear();
}

}  // namespace game

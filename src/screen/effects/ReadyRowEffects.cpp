#include "screen/effects/ReadyRowEffects.h"

#include "board/rules/Board.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/effects/EffectStage.h"
#include "services/audio/ManagerAudio.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float freezeSeconds = 0.2f, thawSeconds = 0.3f;
constexpr float sparkleSeconds = 2, splinterSeconds = 1;

Vec2 MiddleOfColumn(float column) {
  return ReadyRowEffects::bars + Vec2{static_cast<float>(GameGlobals::BoardOriginX) +
                                          (column + 0.5f) * static_cast<float>(GameGlobals::CellWidth),
                                      0};
}

}  // namespace

void ReadyRowEffects::ShowFrozen() {
  if (!Stage().readyGroup) return;
  if (!_ice) _ice = Object::Make(Templates::Find("ReadyBgIceEff"), Stage().readyGroup.Get());
  if (!_ice) return;
  _ice->SetPosition(bars);
  _ice->ToFront();
  _ice->Show();
  _ice->alpha = 0;
  Start(Tween::Fade(*_ice, 1, freezeSeconds));
}

void ReadyRowEffects::Freeze() {
  ShowFrozen();
  if (!_ice) return;
  ManagerAudio::PlaySound("frozen");
  Sparkle();
}

void ReadyRowEffects::Sparkle() {
  for (float column : {0.5f, 2.5f, 4.5f, 6.5f})
    _sparkles.TakeFor(sparkleSeconds, *Stage().readyGroup, MiddleOfColumn(column));
}

void ReadyRowEffects::Melt() {
  if (_ice && _ice->IsShown()) Start(Tween::Fade(*_ice, 0, thawSeconds).Then([ice = _ice] { ice->Hide(); }));
}

void ReadyRowEffects::BreakIce() {
  if (!_ice || !_ice->IsShown()) return;
  Melt();
  Splinter();
}

void ReadyRowEffects::Splinter() {
  for (int column = 0; column < Board::columns; ++column)
    _splinters.TakeFor(splinterSeconds, *Stage().readyGroup, MiddleOfColumn(static_cast<float>(column)));
}

}  // namespace game

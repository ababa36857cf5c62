#include "screen/effects/ReadyRowEffects.h"

#include "board/rules/Board.h"
#include "canvas/Label.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/effects/EffectStage.h"
#include "services/audio/ManagerAudio.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr Vec2 place{0, -18};  // of the bars, in the ready row
constexpr float freezeSeconds = 0.2f, thawSeconds = 0.3f;
constexpr float sparkleSeconds = 2, splinterSeconds = 1;
constexpr float goldFreezeSeconds = 2, goldThawSeconds = 0.2f;
constexpr float countSeconds = 0.5f, countFadeSeconds = 0.2f;

Vec2 MiddleOfColumn(float column) {
  return place + Vec2{static_cast<float>(GameGlobals::BoardOriginX) +
                          (column + 0.5f) * static_cast<float>(GameGlobals::CellWidth),
                      0};
}

}  // namespace

void ReadyRowEffects::ShowFrozen() {
  if (!Stage().readyGroup) return;
  if (!_ice) _ice = Object::Make(Templates::Find("ReadyBgIceEff"), Stage().readyGroup.Get());
  if (!_ice) return;
  _ice->SetPosition(place);
  _ice->ToFront();
  _ice->Show();
  _ice->alpha = 0;
  Start(Tween::Fade(*_ice, 1, freezeSeconds));
}

void ReadyRowEffects::Freeze() {
  ShowFrozen();
  if (!_ice) return;
  ManagerAudio::PlaySound("frozen");
  for (float column : {0.5f, 2.5f, 4.5f, 6.5f})
    _sparkles.TakeFor(sparkleSeconds, *Stage().readyGroup, MiddleOfColumn(column));
}

void ReadyRowEffects::Melt() {
  if (_ice && _ice->IsShown()) Start(Tween::Fade(*_ice, 0, thawSeconds).Then([ice = _ice] { ice->Hide(); }));
}

void ReadyRowEffects::BreakIce() {
  if (!_ice || !_ice->IsShown()) return;
  Melt();
  for (int column = 0; column < Board::columns; ++column)
    _splinters.TakeFor(splinterSeconds, *Stage().readyGroup, MiddleOfColumn(static_cast<float>(column)));
}

void ReadyRowEffects::FreezeForGold() {
  if (!Stage().readyGroup) return;
  _goldIce = Object::Make(Templates::Find("ReadyBgIceStartEff"), Stage().readyGroup.Get());
  if (!_goldIce) return;
  _goldIce->SetPosition(place);
  _goldIce->alpha = 0;
  Start(Tween::Fade(*_goldIce, 1, goldFreezeSeconds));
  ManagerAudio::PlaySound("frozen");
}

void ReadyRowEffects::CountDown(int seconds) {
  if (!Stage().readyGroup) return;
  Object* count = _countDowns.Take(*Stage().readyGroup, place);
  if (!count) return;
  if (auto label = count->Get<Label>()) label->Say(std::to_string(seconds));
  count->place.scale = {2, 2};
  count->alpha = 0;
  Start(Tween::Row(count)
            .Next(Tween::Scale(*count, 1, countSeconds).With(Ease::OutSine))
            .Beside(Tween::Fade(*count, 1, countSeconds))
            .Wait(countSeconds)
            .Next(Tween::Fade(*count, 0, countFadeSeconds))
            .Call([this, count] { _countDowns.Put(count); }));
}

void ReadyRowEffects::BreakGoldIce() {
  if (_goldIce) _goldIce->Destroy();
  ManagerAudio::PlaySound("clear_1");
  if (!Stage().readyGroup) return;
  Object* ice = _goldBreaks.TakeFor(sparkleSeconds, *Stage().readyGroup, place);
  if (!ice) return;
  for (std::string_view part : {"ice", "iceLight"})
    if (Object* layer = ice->Child(part)) {
      layer->alpha = 1;
      Start(Tween::Fade(*layer, 0, goldThawSeconds));
    }
}

}  // namespace game

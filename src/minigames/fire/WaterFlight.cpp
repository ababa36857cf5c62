/*
 * Sends a pooled water from a place on the screen to this object's origin and reports each
 * landing. The count of waters in the air tells the caller whether more are to come.
 */
#include "minigames/fire/WaterFlight.h"

#include "motion/Tween.h"
#include "scene/Template.h"
#include "services/audio/ManagerAudio.h"

using namespace engine;

namespace game {

namespace {
constexpr int madeAhead = 5;
constexpr float flightSeconds = 0.7f, flashSeconds = 0.45f, largest = 2;
}  // namespace

void WaterFlight::Created() { _waters.CreateObject(Templates::Find("FlyingWater"), madeAhead); }

void WaterFlight::Begin(Vec2 from, Landed landed) {
  Object* water = _waters.Get();
  // Without a water there is no flight, and the callback is not called.
  if (!water) return;
  ++_inAir;
  water->MoveTo(&Owner());
  water->SetScreenPosition(from);
  water->place.scale = {largest, largest};
  ManagerAudio::PlaySound("water_block_fly");
  Start(Tween::Scale(*water, 1, flightSeconds));
  Start(Tween::Move(*water, {}, flightSeconds).Then([this, water, landed = std::move(landed)] {
    Land(*water, landed);
  }));
}

void WaterFlight::Land(Object& water, const Landed& landed) {
  _waters.Put(&water);
  // The last flash's timer would otherwise hide the new one too early.
  Tweens::Stop(*flash);
  flash->Hide();  // the last one's may not be over
  flash->Show();
  Start(Tween::Row(flash.Get()).Wait(flashSeconds).Call([this] { flash->Hide(); }));
  // Counted down first: with two in the air the first landing reports true, the second plays the
  // sound and reports false.
  if (--_inAir == 0) ManagerAudio::PlaySound("water_cannon_collect");
  landed(_inAir > 0);
}

}  // namespace game

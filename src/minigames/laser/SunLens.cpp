#include "minigames/laser/SunLens.h"

#include <optional>

#include "base/Clock.h"
#include "minigames/laser/Beam.h"
#include "motion/Skeleton.h"
#include "physics/Space.h"
#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

using namespace engine;

namespace game {

namespace {

constexpr std::string_view hum = "laserogg";
constexpr float humVolume = 0.9f;
constexpr double humAfter = 0.35;

void Lead(Stroke& light, Vec2 from, std::optional<Vec2> to) {
  light.share = to ? 1 : 0;
  if (to) light.Follow(Path::Straight({from, *to}));
}

}  // namespace

void SunLens::Started() {
  LightUp(false);
  BeFierce(false);
  Run(Open());
}

Task<> SunLens::Open() {
  auto opening = Owner().Part<Skeleton>().Play("machine_start", false);
  ManagerAudio::PlaySound("machine_start");
  co_await Seconds(humAfter);
  ManagerAudio::PlaySound(hum, humVolume, true);
  co_await Until([opening] { return opening->time >= opening->end / 2; });
  LightUp(true);
}

void SunLens::LightUp(bool isOn) {
  _isOn = isOn;
  for (auto& light : {down, back, downShine, backShine}) light->Owner().Show(isOn);
  if (!isOn) dot->Hide();
}

void SunLens::BeFierce(bool isFierce) {
  down->sprite = back->sprite = rays.at(isFierce);
  downShine->sprite = backShine->sprite = shines.at(isFierce);
  embers->Show(isFierce);
}

void SunLens::Hush() { ManagerAudio::StopSound(hum); }

void SunLens::Break() {
  StopRoutines();
  Owner().Part<Skeleton>().Play("machine_end", false);
  Hush();
  ManagerAudio::PlaySound("machine_end");
  LightUp(false);
}

void SunLens::AfterFrame() {
  const auto* space = Owner().GetAbove<Space>();
  if (!_isOn || !space) return;
  const Object& canvas = space->Owner();
  Beam beam =
      Beam::Trace(canvas.FromScreen(Owner().ScreenPosition()), {0, -1}, [space](Vec2 from, Vec2 direction) {
        std::optional<Beam::Hit> met;
        if (auto hit = space->Cast(from, direction)) met = Beam::Hit{hit->at, hit->normal};
        return met;
      });
  for (auto& light : {down, downShine}) Lead(*light, beam.from, beam.mirror);
  for (auto& light : {back, backShine}) Lead(*light, beam.mirror.value_or(beam.from), beam.end);

  std::optional<Vec2> end = beam.end ? beam.end : beam.mirror;
  dot->Show(end.has_value());
  if (!end) return;
  Vec2 seen = canvas.ToScreen() * *end;
  dot->SetScreenPosition(seen);
  for (auto& wall : walls) wall->Burn(seen);
}

}  // namespace game

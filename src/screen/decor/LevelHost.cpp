#include "screen/decor/LevelHost.h"

#include "base/Action.h"
#include "base/Clock.h"
#include "base/Random.h"
#include "motion/Skeleton.h"
#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

namespace game {

namespace {
constexpr std::string_view idle = "sp_man_head_daily_idle", think = "sp_man_head_daily_think",
                           joy = "sp_man_head_daily_win";
constexpr int shortestRest = 5, longestRest = 15;  // seconds between two thoughts
}  // namespace

void LevelHost::Watch() {
  Stop(_thinking);
  _thinking = Run(ThinkSoon());
}

engine::Task<> LevelHost::ThinkSoon() {
  co_await engine::Seconds(engine::Random::OfBeauty().Int(shortestRest, longestRest));
  Play(think, &LevelHost::GoOnWatching);
}

void LevelHost::Laugh() {
  ManagerAudio::PlaySound("laugh");
  Play(joy, &LevelHost::GoOnWatching);
}

void LevelHost::Cheer() {
  ManagerAudio::PlaySound("laugh");
  Play(joy, &LevelHost::Rest);
}

// Whatever he does, he doesn't begin to think in the middle of it.
void LevelHost::Play(std::string_view animation, void (LevelHost::*then)()) {
  Stop(_thinking);
  auto figure = Owner().Get<engine::Skeleton>();
  if (!figure) return;
  if (auto playing = figure->Play(animation, false)) playing->onComplete = engine::Action<>(this, then);
}

void LevelHost::Rest() {
  if (auto figure = Owner().Get<engine::Skeleton>()) figure->Play(idle, true);
}

void LevelHost::GoOnWatching() {
  Rest();
  Watch();
}

}  // namespace game

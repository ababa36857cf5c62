/*
 * Scales the two flames to a size for each state and fades them out at the end. Growing works on
 * the flames and ducking on their owner, so both can run at the same time.
 */
#include "minigames/fire/Flames.h"

#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"

using namespace engine;

namespace game {

namespace {

struct Sizes {
  Vec2 left, right;
};
// One entry for each Size, in the order of the enum, which serves as the index.
constexpr Sizes sizes[] = {{{1.03f, 0.58f}, {1.87f, 0.69f}},
                           {{1.65f, 1.96f}, {2.23f, 1.75f}},
                           {{2.26f, 3.5f}, {2.49f, 2.8f}},
                           {{2.32f, 5.51f}, {2.75f, 3.18f}}};
constexpr float growSeconds = 0.75f, untilFade = 0.3f, fadeSeconds = 0.2f;

}  // namespace

void Flames::Calm() {
  Tweens::Stop(*left);
  Tweens::Stop(*right);
}

void Flames::Become(Size size) {
  const Sizes& wanted = sizes[static_cast<size_t>(size)];
  // An earlier growth may still be running and would pull at the same scale.
  Calm();
  Start(Tween::Scale(*left, wanted.left, growSeconds));
  Start(Tween::Scale(*right, wanted.right, growSeconds));
  if (size == Size::Leaping) ManagerAudio::PlaySound("fire_state_fail");
}

void Flames::Duck() {
  constexpr std::string_view ducking = "flamesDuck";
  constexpr float height = 0.72f, seconds = 0.22f;
  if (Tweens::IsRunning(ducking)) return;
  Start(Tween::Scale(Owner(), Vec2{1, height}, seconds).ThereAndBack().Times(2).Named(ducking));
}

void Flames::GoOut(std::function<void()> gone) {
  Calm();
  // The flames are gone after half a second, but the callback waits for the end of the steam's
  // animation.
  for (auto& flame : {left, right}) Start(Tween::Fade(*flame, 0, fadeSeconds).After(untilFade));
  ManagerAudio::PlaySound("fire_state_pass");
  steam->Owner().Show();
  steam->Play("fire_state_disappear", false)->onComplete = std::move(gone);
}

}  // namespace game

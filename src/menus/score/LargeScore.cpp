#include "menus/score/LargeScore.h"

#include <utility>

#include "base/Clock.h"
#include "services/audio/ManagerAudio.h"

namespace game {

using engine::Clock;
using engine::Tween;

float LargeScore::FontSizeFor(int score) { return score < 100'000 ? 220 : score < 1'000'000 ? 200 : 170; }

bool LargeScore::IsHigh(int score) { return score >= 10'000; }

Tween LargeScore::CountUp(engine::Object& owner, int score, std::function<void(int)> show) {
  constexpr float countSeconds = 1;
  constexpr double tickSeconds = 0.06;
  auto count = [show = std::move(show), nextTick = 0.0](float value) mutable {
    show(static_cast<int>(value));
    if (Clock::Unscaled() < nextTick) return;
    nextTick = Clock::Unscaled() + tickSeconds;
    ManagerAudio::PlaySound("numChange");
  };
  return Tween::Value(&owner, 0, static_cast<float>(score), countSeconds, std::move(count))
      .With(engine::Ease::Linear);
}

}  // namespace game

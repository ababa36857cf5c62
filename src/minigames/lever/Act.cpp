#include "minigames/lever/Act.h"

#include <utility>

#include "motion/Skeleton.h"

namespace game {

bool IsDoing(const engine::Skeleton& figure, std::string_view animation) {
  const auto* playing = figure.Playing();
  return playing && playing->animation && playing->animation->name == animation;
}

void Act(engine::Skeleton& figure, std::string_view animation, bool loops, std::function<void()> then) {
  if (IsDoing(figure, animation)) return;
  auto entry = figure.Play(animation, loops);
  if (!entry->animation) {
    if (then) then();
    return;
  }
  if (then)
    entry->onComplete = [then = std::move(then)]() mutable {
      if (auto once = std::exchange(then, nullptr)) once();
    };
}

}  // namespace game

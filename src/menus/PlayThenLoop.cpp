#include "menus/PlayThenLoop.h"

#include <string>

#include "motion/Animator.h"

namespace game {

void PlayThenLoop(engine::Object& thing, std::string_view clip, std::string_view loop) {
  auto animator = thing.Get<engine::Animator>();
  if (animator) animator->Play(clip, [animator, loop = std::string(loop)] { animator->Play(loop); });
}

}  // namespace game

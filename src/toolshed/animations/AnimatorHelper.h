#pragma once
#include <string_view>

#include "base/Action.h"
#include "motion/Animator.h"
#include "motion/Skeleton.h"

namespace game {

// Plays an animation and says when it is over, also when its object was hidden meanwhile. Playing another one
// on the same animator forgets the first.
class AnimatorHelper {
 public:
  static void PlayAnimator(engine::Animator& animator, std::string_view stateName,
                           engine::Action<> onComplete = {});
  // A looping one is over after its first round.
  static void PlaySkeletonAnimation(engine::Skeleton& skeleton, std::string_view animationName, bool loop,
                                    engine::Action<> onEnd = {}, engine::Action<> onStart = {});
};

}  // namespace game

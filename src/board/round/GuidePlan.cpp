/*
 * Reads the guide's version, pause and scenes, the last only for versions that use them.
 */
#include "board/round/GuidePlan.h"

#include "state/LogHelper.h"

namespace game {

GuidePlan GuidePlan::Read(const Topic& topic) {
  constexpr float longestPause = 10;  // the round waits for itself
  GuidePlan plan;
  topic.Read("tutorial_version/tutorial_version", plan.version);
  topic.Read("guide_rhythm/guide_eliminate_show_second", plan.pause);
  // A pause of 12 becomes 10, and a negative one 0.
  plan.pause = std::clamp(plan.pause, 0.0f, longestPause);
  if (plan.version == "simple") return plan;
  if (!topic.Read("guide_strategy/guide_scene_list", plan.scenes))
    LogHelper::Log("Vantor TutorialStrategy get GuideSceneList error");
  return plan;
}

}  // namespace game

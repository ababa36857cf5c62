#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

struct GuideSceneListItem {
  int id = 0;
  std::string scene_name;
  std::string scene_type;
  std::string scene_text;
  Fields(id, scene_name, scene_type, scene_text)
};

// Which lessons the first rounds teach, and at what pace.
struct TutorialStrategy {
  std::string tutorial_version = "simple";
  float guide_rhythm = 0;
  std::vector<GuideSceneListItem> guide_scene_list;
  Fields(tutorial_version, guide_rhythm, guide_scene_list)
};

}  // namespace game

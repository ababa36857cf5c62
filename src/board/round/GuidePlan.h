#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// Which lessons the first round teaches, and at what pace.
struct GuidePlan {
  struct Scene {
    int id = 0;
    std::string name, kind, text;
    Fields(id, As(name, "scene_name"), As(kind, "scene_type"), As(text, "scene_text"))
  };

  std::string version = "simple";  // or "mix", "adventure", "events"
  float pause = 0;                 // seconds in which the player sees what is about to go
  std::vector<Scene> scenes;
  Fields(version, pause, scenes)
  static GuidePlan Read(const Topic& topic);

  bool Explains(int scene) const {
    return version != "simple" && std::ranges::find(scenes, scene, &Scene::id) != scenes.end();
  }
  bool LeadsToJourney() const { return version == "events"; }
};
inline RemoteRecord<GuidePlan> guidePlan{"topic-8gaavye75"};

}  // namespace game

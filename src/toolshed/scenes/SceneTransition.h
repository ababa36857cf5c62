#pragma once
#include <string>

#include "base/Task.h"
#include "canvas/Image.h"
#include "scene/Object.h"

namespace OVF {

// What the player sees between two scenes: the old one goes, the new one comes.
class SceneTransition {
 public:
  explicit SceneTransition(std::string sceneName) : _sceneName(std::move(sceneName)) {}
  SceneTransition(const SceneTransition&) = delete;
  virtual ~SceneTransition() = default;

  const std::string& SceneName() const { return _sceneName; }
  engine::Task<> LoadScene();
  static engine::Task<> ReplaceScenes(std::string sceneName);  // without anything to see

 protected:
  virtual engine::Task<> EnterScene();
  virtual engine::Task<> ExitScene();

 private:
  std::string _sceneName;
};

// The old scene fades to black, the new one out of it. Good for one change of scenes.
class SceneFade : public SceneTransition {
 public:
  SceneFade(std::string sceneName, float duration);  // of both halves together
  ~SceneFade() override;

 protected:
  engine::Task<> EnterScene() override;
  engine::Task<> ExitScene() override;

 private:
  engine::Task<> FadeTo(float alpha);
  float _duration;
  engine::Ref<engine::Object> _canvas;
  engine::Ref<engine::Image> _image;
};

}  // namespace OVF

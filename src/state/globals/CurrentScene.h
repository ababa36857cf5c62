#pragma once
#include <span>
#include <string_view>

namespace game {

enum class SceneName {
  LoadingScene,
  GameScene3,  // the main game
  GameScene5,  // the daily challenge
  WcScene,
  LaserScene,
  GameScene3D,
  JourneyScene,
  FirefightingScene,
  SaveCarScene,
  SlidleScene,
};
inline std::span<const std::string_view> NamesOf(SceneName) {  // as files and settings write them
  static constexpr std::string_view names[] = {
      "LoadingScene", "GameScene3",   "GameScene5",        "WcScene",      "LaserScene",
      "GameScene3D",  "JourneyScene", "FirefightingScene", "SaveCarScene", "SlidleScene"};
  return names;
}

// What is being played. Each scene says so before anything else in it runs.
class CurrentScene {
 public:
  inline static SceneName CurScene = SceneName::GameScene3;

  static bool IsMainGameScene() { return CurScene == SceneName::GameScene3; }
  static bool IsGameScene5() { return CurScene == SceneName::GameScene5; }
  static bool IsWcScene() { return CurScene == SceneName::WcScene; }
  static bool IsLaserScene() { return CurScene == SceneName::LaserScene; }
  static bool IsGameScene3D() { return CurScene == SceneName::GameScene3D; }
  static bool IsSaveCarScene() { return CurScene == SceneName::SaveCarScene; }
  static bool IsFirefightingScene() { return CurScene == SceneName::FirefightingScene; }
  static bool IsJourneyScene() { return CurScene == SceneName::JourneyScene; }
  static bool IsMiniGameScene() {
    return IsWcScene() || IsLaserScene() || IsGameScene3D() || IsSaveCarScene() || IsFirefightingScene();
  }
};

}  // namespace game

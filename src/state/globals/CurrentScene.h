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

// The scene that is open, as reports name it. Nobody decides by it: ask the mode (ModeOfPlay) what it does.
class CurrentScene {
 public:
  inline static SceneName CurScene = SceneName::GameScene3;
};

}  // namespace game

#include "modes/minigames/MiniGameFacts.h"

#include "state/ModeOfPlay.h"

namespace game {

const MiniGameFacts& FactsOf(MiniGameType game) {
  static constexpr std::array<MiniGameFacts, everyMiniGame.size()> all{{
      {"Assets/AssetBundleGroup/MiniGame/Wc/Scene/WcScene", "minigame_wc", "130017", "wc"},
      {"Assets/AssetBundleGroup/MiniGame/Laser/Scene/LaserScene", "minigame_laser", "130025", "laser"},
      {"Assets/AssetBundleGroup/MiniGame/Game3D/Scene/GameScene3D", "minigame_game3d", "130034", "3d"},
      {"Assets/AssetBundleGroup/MiniGame/SaveCar/Scene/SaveCarScene", "minigame_savecar", "130054",
       "save_car"},
      {"Assets/AssetBundleGroup/MiniGame/FireFighting/Scene/FireFightingSceen", "minigame_firefighting",
       "130055", "firefighting"},
  }};
  return all.at(game == unknownMiniGame ? 0 : static_cast<size_t>(game) - 1);
}

MiniGameType CurrentMiniGame() {
  switch (ModeOfPlay::Current().Scene()) {
    case SceneName::LaserScene:
      return MiniGameType::Laser;
    case SceneName::GameScene3D:
      return MiniGameType::Game3D;
    case SceneName::SaveCarScene:
      return MiniGameType::SaveCar;
    case SceneName::FirefightingScene:
      return MiniGameType::FireFighting;
    default:
      return MiniGameType::Wc;
  }
}

std::string KeyOf(std::string_view key, MiniGameType game) {
  return std::string(key).append(game == unknownMiniGame ? "0" : NameOf(game));
}

}  // namespace game

#include "state/MiniGameFacts.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Strings.h"
#include "state/ModeOfPlay.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

constexpr MiniGameFacts all[] = {
    {.game = MiniGameType::None, .name = "0"},
    {.game = MiniGameType::Toilet,
     .name = "Wc",
     .number = 1,
     .reported = "wc",
     .onJourney = "wc",
     .title = "130017",
     .group = "minigame_wc",
     .scene = "Assets/AssetBundleGroup/MiniGame/Wc/Scene/WcScene",
     .sceneName = "WcScene",
     .screen = "WCGamePlayDialog",
     .music = "Assets/AssetBundleGroup/MiniGame/Wc/Resource/Sound/wc_bg.ogg",
     .pictures = "wc",
     .numbers = "topic-8vlyc9ymq",
     .isRace = true,
     .isWalk = true,
     .isOneOfTheFirst = true},
    {.game = MiniGameType::Laser,
     .name = "Laser",
     .number = 2,
     .reported = "laser",
     .onJourney = "laser",
     .title = "130025",
     .group = "minigame_laser",
     .scene = "Assets/AssetBundleGroup/MiniGame/Laser/Scene/LaserScene",
     .sceneName = "LaserScene",
     .screen = "LaserGamePlayDialog",
     .music = "Assets/AssetBundleGroup/MiniGame/Laser/Resource/Sound/laser_bg_ogg.ogg",
     .pictures = "laser",
     .numbers = "topic-8vlykdkgr",
     .isOneOfTheFirst = true},
    {.game = MiniGameType::Glass,
     .name = "Game3D",
     .number = 3,
     .reported = "3d",
     .title = "130034",
     .group = "minigame_game3d",
     .scene = "Assets/AssetBundleGroup/MiniGame/Game3D/Scene/GameScene3D",
     .sceneName = "GameScene3D",
     .screen = "GamePlay3DDialog",
     .music = "game3d_bg",
     .pictures = "game3d",
     .hints = {"1", "2"},
     .hasLever = false,
     .isRace = true,
     .isOneOfTheFirst = true},
    {.game = MiniGameType::Bike,
     .name = "SaveCar",
     .number = 4,
     .reported = "save_car",
     .onJourney = "save_car",
     .title = "130054",
     .group = "minigame_savecar",
     .scene = "Assets/AssetBundleGroup/MiniGame/SaveCar/Scene/SaveCarScene",
     .sceneName = "SaveCarScene",
     .screen = "SaveCarPlayDialog",
     .music = "Assets/AssetBundleGroup/MiniGame/SaveCar/Resource/Sound/save_car_bg.ogg",
     .pictures = "bike",
     .numbers = "topic-8v0g3hutj",
     .special = SpecialKind::Stone,
     .isWalk = true},
    {.game = MiniGameType::Fire,
     .name = "FireFighting",
     .number = 5,
     .reported = "firefighting",
     .onJourney = "firefighting",
     .title = "130055",
     .group = "minigame_firefighting",
     .scene = "Assets/AssetBundleGroup/MiniGame/FireFighting/Scene/FireFightingSceen",
     .sceneName = "FirefightingScene",
     .screen = "FirefightingGamePlayDialog",
     .music = "Assets/AssetBundleGroup/MiniGame/FireFighting/Resource/Sound/save_fire_bg.ogg",
     .pictures = "fire",
     .hints = {"1", "2"},
     .numbers = "topic-8v0g8dlwk",
     .isCollecting = true,
     .special = SpecialKind::MiniGameWater},
};

constexpr bool IsComplete(const MiniGameFacts& facts) {
  return facts.game == MiniGameType::None ||
         (facts.number > 0 && facts.hasLever == !facts.numbers.empty() &&
          std::ranges::none_of(std::array{facts.name, facts.reported, facts.title, facts.group, facts.scene,
                                          facts.sceneName, facts.screen, facts.music, facts.pictures},
                               &std::string_view::empty));
}
static_assert(std::size(all) == static_cast<size_t>(MiniGameType::Count), "each mini game has a row here");
static_assert(std::ranges::is_sorted(all, {}, &MiniGameFacts::game), "the rows stand in the games' order");
static_assert(std::ranges::all_of(all, IsComplete), "a mini game lacks one of its names or its numbers");

}  // namespace

const MiniGameFacts& FactsOf(MiniGameType game) { return all[static_cast<size_t>(game)]; }

MiniGameType CurrentMiniGame() { return ModeOfPlay::Current().WhichMiniGame(); }

std::optional<MiniGameType> MiniGameNamed(std::string_view name) {
  auto found = std::ranges::find_if(
      everyMiniGame, [&](MiniGameType game) { return engine::SameIgnoringCase(FactsOf(game).name, name); });
  return found == everyMiniGame.end() ? std::nullopt : std::optional(*found);
}

MiniGameType MiniGameOnJourney(std::string_view name) {
  auto found = std::ranges::find(all, name, &MiniGameFacts::onJourney);
  return found == std::end(all) ? MiniGameType::None : found->game;
}

std::string KeyOf(std::string_view key, MiniGameType game) {
  return std::string(key).append(FactsOf(game).name);
}

std::string PictureOf(MiniGameType game, std::string_view kind) {
  return fmt::format("minigame/{}-{}", kind, FactsOf(game).pictures);
}

}  // namespace game

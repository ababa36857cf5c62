#include "state/neighbours/MiniGames.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "base/Strings.h"

namespace game {

namespace {

constexpr std::array<std::string_view, 5> names{"Wc", "Laser", "Game3D", "SaveCar", "FireFighting"};
constexpr std::array<std::string_view, 5> pictures{"wc", "laser", "game3d", "bike", "fire"};

}  // namespace

std::string_view NameOf(MiniGameType game) { return names.at(static_cast<size_t>(game) - 1); }

std::optional<MiniGameType> MiniGameNamed(std::string_view name) {
  auto found = std::ranges::find_if(
      names, [&](std::string_view known) { return engine::SameIgnoringCase(known, name); });
  if (found == names.end()) return {};
  return static_cast<MiniGameType>(found - names.begin() + 1);
}

std::string PictureOf(MiniGameType game, std::string_view kind) {
  return fmt::format("minigame/{}-{}", kind, pictures.at(static_cast<size_t>(game) - 1));
}

}  // namespace game

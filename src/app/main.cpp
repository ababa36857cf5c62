#include <chrono>
#include <cstdlib>
#include <string_view>

#include "device/Screen.h"
#include "house/House.h"
#include "scene/World.h"
#include "sound/Mixer.h"

namespace {

// Where the player's progress lies unless --data names another folder.
std::filesystem::path DataFolder(int count, char** arguments) {
  for (int i = 1; i + 1 < count; ++i)
    if (std::string_view(arguments[i]) == "--data") return arguments[i + 1];
  if (const char* folder = std::getenv("XDG_DATA_HOME")) return std::filesystem::path(folder) / "tideline";
  const char* home = std::getenv("HOME");
  return std::filesystem::path(home ? home : ".") / ".local/share/tideline";
}

}  // namespace

int main(int count, char** arguments) {
  game::House house({.content = game::House::BuiltContent(), .data = DataFolder(count, arguments)});
  auto screen = engine::Screen::Open("Tideline", 540, 960);
  if (!screen) return 1;
  engine::Mixer::OpenSpeaker();
  house.Open();

  using Clock = std::chrono::steady_clock;
  constexpr double longestPause = 0.25;  // a window that was dragged about must not make time jump
  auto last = Clock::now();
  while (screen->TakeEvents() && !engine::World::IsQuitting()) {
    auto now = Clock::now();
    engine::World::Pass(std::min(std::chrono::duration<double>(now - last).count(), longestPause));
    last = now;
    screen->Draw();
  }
  engine::Mixer::CloseSpeaker();
}

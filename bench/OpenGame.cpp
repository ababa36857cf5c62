#include "OpenGame.h"

#include <unistd.h>

#include <cstdlib>
#include <stdexcept>
#include <string>

#include "scene/World.h"

namespace bench {

using engine::World;
using game::House;

OpenGame::OpenGame(int width, int height, std::optional<uint64_t> seed) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  MakeHouse(seed);
  _screen = engine::Screen::Open("Tideline", width, height);
  if (!_screen) throw std::runtime_error("there is nothing to draw on");
}

OpenGame::OpenGame(InAWindow) {
  MakeHouse({});
  _screen = engine::Screen::OpenOnDesk("Tideline", "app/icon");
  if (!_screen) throw std::runtime_error("a window needs a screen");
}

void OpenGame::MakeHouse(std::optional<uint64_t> seed) {
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  std::string data = std::filesystem::temp_directory_path() / "tideline-XXXXXX";
  if (!mkdtemp(data.data())) throw std::runtime_error(data + ": can't be made");
  _data = data;
  _house =
      std::make_unique<House>(House::Start{.content = House::BuiltContent(), .data = _data, .seed = seed});
}

OpenGame::~OpenGame() {
  _screen.reset();
  _house.reset();
  std::error_code ignored;
  std::filesystem::remove_all(_data, ignored);
}

void OpenGame::PassLoading() {
  while (World::FindScene("LoadingScene")) Frames(1);
}

void OpenGame::Frames(int count) {
  while (count-- > 0) {
    World::Frame(World::longestFrame);
    _screen->Draw();
  }
}

}  // namespace bench

#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>

#include "device/Screen.h"
#include "house/House.h"

namespace bench {

// The whole game of a new player, without a window or a sound. Nothing of it is left afterwards.
class OpenGame {
 public:
  OpenGame(int width, int height, std::optional<uint64_t> seed = {});
  // As a player has it: in a window on this machine's screen.
  struct InAWindow {};
  explicit OpenGame(InAWindow);
  ~OpenGame();
  OpenGame(const OpenGame&) = delete;

  void Open() { _house->Open(); }  // until then the player's stored values can be changed
  void PassLoading();
  void Frames(int count);
  engine::Screen& Screen() { return *_screen; }

 private:
  void MakeHouse(std::optional<uint64_t> seed);

  std::filesystem::path _data;
  std::unique_ptr<game::House> _house;
  std::unique_ptr<engine::Screen> _screen;
};

}  // namespace bench

#pragma once
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "device/Preferences.h"

// What belongs to the player lies in a folder of the test's own: empty at its beginning, gone after its end.
struct PlayerFolder {
  std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / fmt::format("tideline-player-{}", getpid());

  PlayerFolder() { NewPlayer(); }
  PlayerFolder(const PlayerFolder&) = delete;
  ~PlayerFolder() {
    engine::Preferences::SetFolder("");
    std::filesystem::remove_all(folder);
  }

  void NewPlayer() {
    engine::Preferences::SetFolder("");  // what is still on its way to the disk gets there first
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    engine::Preferences::SetFolder(folder);
  }
};

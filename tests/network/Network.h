#pragma once
#include <chrono>
#include <functional>
#include <thread>

#include "PlayerFolder.h"
#include "assets/Files.h"
#include "framework/FreshGame.h"
#include "server/FileServer.h"
#include "utility/async/AwaitAsync.h"

// A game that can reach a server of its own, whose files lie in `served`.
struct Network : FreshGame, PlayerFolder {
  using Kind = tools::Fault::Kind;
  std::filesystem::path served = folder / "served", home = folder / "home";
  std::unique_ptr<tools::FileServer> server;

  void SetUp() override {
    FreshGame::SetUp();
    game::Utility::AwaitAsync::InitContext();
    std::filesystem::create_directories(served);
    server = std::make_unique<tools::FileServer>(served);
  }

  // Frames as a player has them, until it is over or a few seconds have passed.
  static bool FramesUntil(const std::function<bool()>& isOver, double frame = 1.0 / 60) {
    auto last = std::chrono::steady_clock::now() + std::chrono::seconds(8);
    while (!isOver() && std::chrono::steady_clock::now() < last) {
      Frame(frame);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return isOver();
  }
  void Serve(std::string_view name, std::string_view text) { engine::Files::WriteFile(served / name, text); }
};

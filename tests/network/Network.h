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

  void Serve(std::string_view name, std::string_view text) { engine::Files::WriteFile(served / name, text); }
};

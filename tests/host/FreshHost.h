#pragma once
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <memory>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "PlayerFolder.h"
#include "base/Clock.h"
#include "base/DateTime.h"
#include "framework/FreshGame.h"
#include "host/HostRoom.h"
#include "host/LocalHost.h"

namespace game {

// A game on a phone of its own, on a summer's morning, with a player's folder that is still there after
// Restart.
struct FreshHost : FreshGame, PlayerFolder {
  std::unique_ptr<LocalHost> phone;

  void SetUp() override { Restart(); }
  void TearDown() override {
    FreshGame::TearDown();
    Host::Use(nullptr);
  }

  // The game is closed and opened again, with these settings; what was saved is still there.
  void Restart(std::string_view settings = "{}") {
    FreshGame::SetUp();
    engine::Preferences::SetFolder(folder);
    phone = std::make_unique<LocalHost>(engine::Json::Parse(settings));
    Host::Use(phone.get());
    HostRoom::Open();
    SetTime("2026-06-24 08:00:00");
  }
  void RestartWithTopic(std::string_view id, std::string_view keys) {
    Restart(fmt::format(R"({{"topics":{{"{}":{}}}}})", id, keys));
  }

  static void SetTime(std::string_view time) { engine::Clock::SetLocal(*engine::DateTime::Parse(time)); }

  // What the phone was told since the last question, one call a line, without the times.
  std::vector<std::string> Told(std::string_view method = "") {
    std::vector<std::string> lines;
    for (auto& told : phone->Log())
      if (method.empty() || told.method == method)
        lines.push_back(fmt::format("{}({})", told.method, fmt::join(told.arguments, ", ")));
    phone->ClearLog();
    return lines;
  }
};

// Remembers which keys of which topics the game asks for.
struct CuriousHost : LocalHost {
  using LocalHost::LocalHost;
  std::set<std::string> asked;
  std::string Call(std::string_view method, std::span<const std::string> arguments) override {
    if (method.starts_with("getVantor")) asked.insert(arguments[0] + "/" + arguments[1]);
    return LocalHost::Call(method, arguments);
  }
};

using Lines = std::vector<std::string>;

}  // namespace game

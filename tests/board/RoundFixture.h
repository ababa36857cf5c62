#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "board/Picture.h"
#include "board/headless/HeadlessGame.h"
#include "board/headless/HeadlessScreen.h"
#include "buses/MessageQueue.h"
#include "host/LocalHost.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"

namespace game {

// A phone on which the game has just been installed, the guide left out. The test says what the host
// configures and lays the board that it needs.
class RoundFixture : public testing::Test {
 protected:
  LocalHost phone;

  void SetUp() override;
  void TearDown() override;

  // From now on what the game saves is still there after a kill.
  void KeepOnDisk();
  void KillAndStartAgain(const SpecialSettings& specials = {});

  // Puts this board in place of the running one, and rows that will rise.
  static void Lay(std::string_view cells, const std::vector<Row>& next = {});
  static Row RowOf(std::string_view cells);
  static Move AnyMove();

  // The names of all messages to the screen from now on.
  void ListenToScreen();
  std::vector<std::string> heard;
  bool Heard(std::string_view name) const { return std::ranges::count(heard, name) > 0; }

 private:
  std::filesystem::path _folder;
};

}  // namespace game

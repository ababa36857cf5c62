#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "modes/level/LevelGoal.h"

namespace game {

// The form in which the books write their levels.
class LevelFile {
 public:
  static std::string TextOf(const LevelGoal::Items& items);  // what LevelGoal::ReadItems reads
  // One entry a line, so that a changed level is a changed line.
  static void Write(const std::string& path, std::string_view list, const std::vector<std::string>& entries);
};

}  // namespace game

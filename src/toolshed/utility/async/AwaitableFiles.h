#pragma once
#include <cstdint>
#include <filesystem>
#include <string>

#include "utility/async/AsyncCompletionSource.h"

namespace game::Utility {

// What waits for the disk, done beside the game.
class AwaitableFiles {
 public:
  static IAwaiterOf<std::string> ReadAllText(
      const std::filesystem::path& file);                                   // fails when it can't be read
  static IAwaiterOf<int64_t> GetLength(const std::filesystem::path& file);  // 0 when there is no such file
};

}  // namespace game::Utility

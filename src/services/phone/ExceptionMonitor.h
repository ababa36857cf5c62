#pragma once
#include <string_view>

namespace game {

// Reports what failed in the game without anybody catching it.
class ExceptionMonitor {
 public:
  static void Watch();  // from now on, until the game ends

 private:
  static void Report(std::string_view failure);
};

}  // namespace game

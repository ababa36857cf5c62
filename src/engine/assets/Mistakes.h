#pragma once
#include "base/Log.h"

namespace engine {

// What is wrong in the game's content: a picture that doesn't exist, a field that doesn't fit. It would be
// found again with every use, so each is told once.
class Mistakes {
 public:
  template <class... Args>
  static void Tell(fmt::format_string<Args...> form, Args&&... args) {
    if (std::string line = fmt::format(form, std::forward<Args>(args)...); IsNew(line))
      Log::Error("{}", line);
  }
  static void Reset();

 private:
  static bool IsNew(const std::string& line);
};

}  // namespace engine

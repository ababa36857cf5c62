#pragma once
#include <functional>
#include <string>
#include <vector>

namespace game {

// Work on several cores. The game has one world in a process, so each worker is a process of its own; all
// that comes back is a line of text for each piece of work.
class Workers {
 public:
  static std::vector<std::string> Do(int pieces, const std::function<std::string(int piece)>& work);
};

}  // namespace game

#pragma once
#include <string_view>

namespace game {

// Whether this copy of the game is still new enough, as the app's configuration says.
class AppVersion {
 public:
  static bool IsOutdated();
  static bool MustUpgrade();  // the day has come from which old copies no longer play

  // 1.9.0 comes before 1.10.0.
  static bool IsBefore(std::string_view version, std::string_view other);
};

}  // namespace game

#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Which bundles each group has. Journeys and collections bring theirs along.
class BundleGroups {
 public:
  static bool Knows(std::string_view group);
  static std::vector<std::string> BundlesOf(std::string_view group);          // none for an unknown group
  static void Add(std::string_view group, std::vector<std::string> bundles);  // in place of what it had
  // Needed so often that they are never closed.
  static const std::vector<std::string_view>& AlwaysOpen();
};

}  // namespace game

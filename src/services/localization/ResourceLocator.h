#pragma once
#include <string>
#include <string_view>

namespace game {

// The player's language where only a few are at hand, as in notifications: its two letters, or English.
class ResourceLocator {
 public:
  static void SetLanguageCode(std::string_view code);  // as the phone says
  static std::string GetLanguageCode();
  static bool IsArabic() { return GetLanguageCode() == "ar"; }
  static bool IsChinese() { return GetLanguageCode() == "zh"; }
};

}  // namespace game

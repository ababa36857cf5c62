#pragma once
#include <filesystem>
#include <string_view>

#include "fonts/Fonts.h"

namespace engine {

// The fonts of the installed content, opened with their first use.
class Lettering {
 public:
  static Fonts& All();
  static void SetLanguage(std::string_view code, const std::filesystem::path& headings = {});
  static void Reset();
};

}  // namespace engine

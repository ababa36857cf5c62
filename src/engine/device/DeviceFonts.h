#pragma once
#include <filesystem>
#include <optional>
#include <string_view>

namespace engine {

// The fonts that are installed on the device.
class DeviceFonts {
 public:
  struct Place {
    std::filesystem::path file;
    int face = 0;  // in a collection
  };
  // One that has this character, best one that is made for the language ("ja"); none when no font has it.
  static std::optional<Place> Find(char32_t character, std::string_view language);
};

}  // namespace engine

#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Bytes written with 64 harmless characters. None when the text isn't such.
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace engine

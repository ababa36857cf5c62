#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Bytes written with 64 harmless characters.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  // none when the text isn't such

}  // namespace engine

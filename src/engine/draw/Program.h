#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// A program for the graphics chip, from what places the corners and what colours the pixels. 0 and a line in
// the log when that has a mistake; `name` tells where to look for it.
uint32_t MakeProgram(std::string_view corners, std::string_view pixels, const std::string& name);

}  // namespace engine

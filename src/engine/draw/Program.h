#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// A program for the graphics chip, from what places the corners and what colours the pixels. The driver makes
// it beside the game, which may take longer than ten frames.
uint32_t BeginProgram(std::string_view corners, std::string_view pixels);
// Waits for it. 0 and a line in the log when it has a mistake; `name` tells where to look for it.
uint32_t FinishProgram(uint32_t program, const std::string& name);

}  // namespace engine

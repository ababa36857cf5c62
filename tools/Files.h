#pragma once
#include <filesystem>
#include <string>
#include <string_view>

namespace tools {

// Throws ContentError when the file cannot be read.
std::string ReadFile(const std::filesystem::path& file);

// A game that is running keeps the old file until the new one is whole.
void ReplaceFile(const std::filesystem::path& file, std::string_view bytes);

}  // namespace tools

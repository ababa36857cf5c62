#include "LevelFile.h"

#include <fmt/ranges.h>

#include <fstream>
#include <stdexcept>

namespace game {

std::string LevelFile::TextOf(const LevelGoal::Items& items) {
  std::string text;
  for (auto& [kind, count] : items)
    text += fmt::format("{}{},{}", text.empty() ? "" : ";", static_cast<int>(kind), count);
  return text;
}

void LevelFile::Write(const std::string& path, std::string_view list,
                      const std::vector<std::string>& entries) {
  std::ofstream file(path);
  file << fmt::format("{{\"{}\": [\n{}\n]}}\n", list, fmt::join(entries, ",\n"));
  if (!file) throw std::runtime_error(fmt::format("{}: can't be written", path));
}

}  // namespace game

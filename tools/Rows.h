#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "ContentError.h"

namespace tools {

// One line of an authored file, cut into words. It knows where it stands, so that every complaint names its
// place.
struct Row {
  std::string place;  // "content/sound/bg.txt:12"
  std::vector<std::string> words;

  const std::string& Word(size_t column) const;  // "" when the line is shorter
  double Number(size_t column, std::string_view what) const;
  double Number(size_t column, std::string_view what, double otherwise) const;  // when the line is shorter
  ContentError Expected(std::string_view what, std::string_view found) const;
};

// The lines of a table below its head, cut at the tabs.
std::vector<Row> ReadTable(const std::filesystem::path& file);

// Lines of words; empty lines and comments (from a word that starts with #) are left out.
std::vector<Row> ReadScript(const std::filesystem::path& file);

// The whole text as a number. Throws what `row` has to say about it.
double ToNumber(const Row& row, const std::string& text, std::string_view what);

}  // namespace tools

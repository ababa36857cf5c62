#include "Rows.h"

#include <charconv>
#include <cmath>
#include <sstream>

#include "Files.h"

namespace tools {

const std::string& Row::Word(size_t column) const {
  static const std::string kNone;
  return column < words.size() ? words[column] : kNone;
}

double Row::Number(size_t column, std::string_view what) const { return ToNumber(*this, Word(column), what); }

double Row::Number(size_t column, std::string_view what, double otherwise) const {
  return column < words.size() ? Number(column, what) : otherwise;
}

ContentError Row::Expected(std::string_view what, std::string_view found) const {
  return ContentError("{}: expected {}, found \"{}\"", place, what, found);
}

double ToNumber(const Row& row, const std::string& text, std::string_view what) {
  double number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) {
    throw row.Expected(what, text);
  }
  return number;
}

std::vector<Row> ReadTable(const std::filesystem::path& file) {
  std::vector<Row> rows;
  std::istringstream lines(ReadFile(file));
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    if (number == 1 || line.empty()) continue;
    Row row{fmt::format("{}:{}", file.string(), number), {}};
    std::istringstream cells(line);
    for (std::string cell; std::getline(cells, cell, '\t');) row.words.push_back(cell);
    rows.push_back(std::move(row));
  }
  return rows;
}

std::vector<Row> ReadScript(const std::filesystem::path& file) {
  std::vector<Row> rows;
  std::istringstream lines(ReadFile(file));
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    Row row{fmt::format("{}:{}", file.string(), number), {}};
    std::istringstream words(line);
    for (std::string word; words >> word && word[0] != '#';) row.words.push_back(word);
    if (!row.words.empty()) rows.push_back(std::move(row));
  }
  return rows;
}

}  // namespace tools

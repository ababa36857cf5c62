#include "pictures/Picture.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "ContentError.h"
#include "Files.h"

namespace tools {

namespace {

// The lines of a table but for its head, cut at the tabs.
struct Row {
  std::string place;  // "content/pictures/pictures.tsv:12"
  std::vector<std::string> cells;
  const std::string& Cell(size_t column) const {
    static const std::string kNone;
    return column < cells.size() ? cells[column] : kNone;
  }
};

std::vector<Row> ReadTable(const std::filesystem::path& file) {
  std::vector<Row> rows;
  std::istringstream lines(ReadFile(file));
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    if (number == 1 || line.empty()) continue;
    Row row{fmt::format("{}:{}", file.string(), number), {}};
    std::istringstream cells(line);
    for (std::string cell; std::getline(cells, cell, '\t');) row.cells.push_back(cell);
    rows.push_back(std::move(row));
  }
  return rows;
}

// `count` numbers with a slash or a space between them.
std::vector<float> Numbers(const Row& row, std::string text, size_t count, std::string_view what) {
  std::ranges::replace(text, '/', ' ');
  std::istringstream in(text);
  std::vector<float> numbers;
  for (float number; in >> number;) numbers.push_back(number);
  if (numbers.size() != count || !in.eof())
    throw ContentError("{}: expected {}, found \"{}\"", row.place, what, text);
  return numbers;
}

struct PageRule {
  std::string page;
  float scale;
  std::vector<std::string> starts;
  bool Takes(const std::string& name) const {
    return std::ranges::any_of(starts, [&](const std::string& start) { return name.starts_with(start); });
  }
};

std::vector<PageRule> ReadPageRules(const std::filesystem::path& file) {
  std::vector<PageRule> rules;
  for (const Row& row : ReadTable(file)) {
    PageRule rule{row.Cell(0), Numbers(row, row.Cell(1), 1, "pixels per unit")[0], {}};
    if (rule.scale <= 0 || rule.scale > 4)
      throw ContentError("{}: expected 0 to 4 pixels per unit", row.place);
    std::istringstream starts(row.Cell(2));
    for (std::string start; starts >> start;) rule.starts.push_back(start);
    rules.push_back(std::move(rule));
  }
  return rules;
}

}  // namespace

std::vector<Picture> ListPictures(const std::filesystem::path& content) {
  std::map<std::string, Picture> pictures;
  for (auto& entry : std::filesystem::recursive_directory_iterator(content)) {
    if (entry.path().extension() != ".svg") continue;
    std::string name = entry.path().lexically_relative(content).replace_extension().generic_string();
    if (name.starts_with("pictures/")) name.erase(0, 9);
    Picture& picture = pictures[name];
    picture.svg = entry.path();
    picture.name = name;
  }

  for (const Row& row : ReadTable(content / "pictures/pictures.tsv")) {
    auto picture = pictures.find(row.Cell(0));
    if (picture == pictures.end()) throw ContentError("{}: no picture {}.svg", row.place, row.Cell(0));
    auto pivot = Numbers(row, row.Cell(1) + "/" + row.Cell(2), 2, "a pivot");
    picture->second.pivot = {pivot[0], pivot[1]};
    if (row.Cell(3).empty()) continue;
    auto slice = Numbers(row, row.Cell(3), 4, "a nine-slice left/bottom/right/top");
    picture->second.slice = {slice[0], slice[1], slice[2], slice[3]};
  }

  auto rules = ReadPageRules(content / "pictures/pages.tsv");
  std::vector<Picture> list;
  for (auto& [name, picture] : pictures) {
    auto rule = std::ranges::find_if(rules, [&](const PageRule& rule) { return rule.Takes(name); });
    if (rule == rules.end()) {
      throw ContentError("{}: expected a line for {}", (content / "pictures/pages.tsv").string(), name);
    }
    picture.page = rule->page;
    picture.scale = rule->scale;
    list.push_back(std::move(picture));
  }
  return list;
}

}  // namespace tools

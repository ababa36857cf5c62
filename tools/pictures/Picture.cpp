/*
 * Gathers the SVG files below a folder into a list of pictures and fills in what two tables say
 * about them. The pictures are collected in a map sorted by name, then pictures.tsv changes single
 * entries, and pages.tsv gives each one its page and scale. A name used twice or a picture that no
 * rule takes ends it with an exception. The drawings are still empty in the list.
 */
#include "pictures/Picture.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "Rows.h"

namespace tools {

namespace {

// "6/7/8/9"
engine::Border ToSlice(const Row& row, const std::string& text) {
  std::vector<float> sides;
  std::istringstream in(text);
  for (std::string side; std::getline(in, side, '/');) {
    sides.push_back(static_cast<float>(ToNumber(row, side, "a nine-slice left/bottom/right/top")));
  }
  if (sides.size() != 4) throw row.Expected("a nine-slice left/bottom/right/top", text);
  return {sides[0], sides[1], sides[2], sides[3]};
}

// Starts are compared as plain text, so "block/b" takes "block/blue-3" too. A rule without starts
// takes nothing.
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
    PageRule rule{row.Word(0), static_cast<float>(row.Number(1, "pixels per unit")), {}};
    // 0 itself is refused, and 4 is allowed.
    if (rule.scale <= 0 || rule.scale > 4) throw row.Expected("0 to 4 pixels per unit", row.Word(1));
    std::istringstream starts(row.Word(2));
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
    // pictures/block/blue-3.svg becomes "block/blue-3". As that folder is cut off, pictures/a.svg
    // and a.svg get the same name and are refused below.
    std::string name = entry.path().lexically_relative(content).replace_extension().generic_string();
    if (name.starts_with("pictures/")) name.erase(0, 9);
    auto [place, isNew] = pictures.try_emplace(name, Picture{.svg = entry.path(), .name = name});
    if (!isNew) {
      throw ContentError("{}: {} has the same name", entry.path().string(), place->second.svg.string());
    }
  }

  // Pictures without a row keep their centred pivot and the default slice.
  for (const Row& row : ReadTable(content / "pictures/pictures.tsv")) {
    auto picture = pictures.find(row.Word(0));
    if (picture == pictures.end()) throw ContentError("{}: no picture {}.svg", row.place, row.Word(0));
    picture->second.pivot = {static_cast<float>(row.Number(1, "a pivot")),
                             static_cast<float>(row.Number(2, "a pivot"))};
    if (!row.Word(3).empty()) picture->second.slice = ToSlice(row, row.Word(3));
  }

  auto rules = ReadPageRules(content / "pictures/pages.tsv");
  std::vector<Picture> list;
  for (auto& [name, picture] : pictures) {
    // The first rule that fits wins, so a narrow start must stand above a wider one in the file.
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

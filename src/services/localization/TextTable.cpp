/*
 * Parses a text file into a map from id to text, split at the first space of each line, so a text
 * may hold spaces but an id can't.
 */
#include "services/localization/TextTable.h"

#include <algorithm>

#include "assets/Files.h"

namespace game {

TextTable::TextTable(std::string_view file) {
  while (!file.empty()) {
    size_t end = std::min(file.find('\n'), file.size());
    std::string_view line = file.substr(0, end);
    file.remove_prefix(std::min(end + 1, file.size()));
    if (line.ends_with('\r')) line.remove_suffix(1);
    size_t space = line.find(' ');
    // Comments, blank lines and ids without a space after them are skipped.
    if (line.starts_with('#') || space == line.npos) continue;

    std::string text(line.substr(space + 1));
    // A written \n becomes a real line break; the search goes on behind it.
    for (size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
    // The last line with an id wins.
    _texts.insert_or_assign(std::string(line.substr(0, space)), std::move(text));
  }
}

TextTable TextTable::Read(std::string_view address) {
  auto file = engine::Files::Read(address, ".txt");
  return file ? TextTable(*file) : TextTable();
}

const std::string* TextTable::Find(std::string_view id) const {
  auto found = _texts.find(id);
  return found == _texts.end() ? nullptr : &found->second;
}

}  // namespace game

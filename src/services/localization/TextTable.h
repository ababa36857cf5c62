#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace game {

// The texts of one language: a file with an id and its text on each line.
class TextTable {
 public:
  TextTable() = default;
  explicit TextTable(std::string_view file);
  // No table, and no complaint, when there is no such file.
  static TextTable Read(std::string_view address);

  const std::string* Find(std::string_view id) const;
  bool IsEmpty() const { return _texts.empty(); }

 private:
  std::map<std::string, std::string, std::less<>> _texts;
};

}  // namespace game

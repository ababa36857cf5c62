#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Reads a table that was written as text, record by record. Fields stand between commas; one in quotes may
// hold commas, line breaks and, written twice, quotes. Blanks around a field don't count, blank lines
// neither.
class CsvParse {
 public:
  explicit CsvParse(std::string text) : _text(std::move(text)) {}
  // A file, or what lies under "GameConfig" in the installed content. Throws when there is no such file.
  static CsvParse FromPath(std::string_view path);

  // None when no record is left. Throws when the text ends inside quotes.
  std::optional<std::vector<std::string>> ReadRecord();
  int Row() const { return _row; }  // records read so far

 private:
  std::string _text;
  size_t _at = 0;
  int _row = 0;

  bool IsAtEnd() const { return _at == _text.size(); }
  bool Skip(char c);
  void SkipBlanks();
  std::string ReadField();
  std::string ReadQuoted();
  std::string_view ReadPlain();
};

}  // namespace game

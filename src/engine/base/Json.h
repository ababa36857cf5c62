#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

// A JSON value. Members keep the order in which they were written, whole numbers stay apart from fractions,
// and a fraction is always written with a point. Reading something that isn't there gives a quiet default.
class Json {
 public:
  using List = std::vector<Json>;
  using Members = std::vector<std::pair<std::string, Json>>;

  Json() = default;
  Json(std::nullptr_t) {}
  Json(bool value) : _value(value) {}
  Json(int value) : _value(static_cast<int64_t>(value)) {}
  Json(unsigned value) : _value(static_cast<int64_t>(value)) {}
  Json(int64_t value) : _value(value) {}
  Json(uint64_t value) : _value(static_cast<int64_t>(value)) {}
  Json(double value) : _value(value) {}
  Json(float value);  // the shortest text that gives the same float: 0.2, not 0.20000000298
  Json(const char* text) : _value(std::string(text)) {}
  Json(std::string text) : _value(std::move(text)) {}
  Json(std::string_view text) : _value(std::string(text)) {}
  static Json Array(List items = {}) { return Json(Value(std::move(items))); }
  static Json Object(Members members = {}) { return Json(Value(std::move(members))); }

  // Throws JsonError, which says where the text went wrong.
  static Json Parse(std::string_view text);
  // None instead of an error: false when the text isn't JSON.
  static bool TryParse(std::string_view text, Json& into);
  std::string Text() const;  // on one line, without spaces
  std::string Pretty(int indent = 2) const;
  std::string Plain() const;  // as a person would say it: a text without its quotes, "" for null

  bool IsNull() const { return std::holds_alternative<std::monostate>(_value); }
  bool IsBool() const { return std::holds_alternative<bool>(_value); }
  bool IsInt() const { return std::holds_alternative<int64_t>(_value); }
  bool IsDouble() const { return std::holds_alternative<double>(_value); }
  bool IsNumber() const { return IsInt() || IsDouble(); }
  bool IsText() const { return std::holds_alternative<std::string>(_value); }
  bool IsArray() const { return std::holds_alternative<List>(_value); }
  bool IsObject() const { return std::holds_alternative<Members>(_value); }

  bool AsBool(bool otherwise = false) const;
  int64_t AsInt(int64_t otherwise = 0) const;  // a fraction is cut off towards zero
  double AsDouble(double otherwise = 0) const;
  const std::string& AsText() const;  // "" when it is no text

  // Items of an array, members of an object; both are empty for anything else.
  const List& Items() const;
  const Members& All() const;
  size_t Size() const;

  // A member by name or an item by place; null when it isn't there.
  const Json& operator[](std::string_view name) const;
  const Json& operator[](size_t place) const;
  const Json& operator[](int place) const { return (*this)[static_cast<size_t>(place)]; }
  const Json* Find(std::string_view name) const;
  const Json* FindAnyCase(std::string_view name) const;  // exact name first, else ignoring case

  void Set(std::string_view name, Json value);  // makes this an object; an old member keeps its place
  void Remove(std::string_view name);
  void Add(Json item);  // makes this an array

  bool operator==(const Json&) const = default;

 private:
  using Value = std::variant<std::monostate, bool, int64_t, double, std::string, List, Members>;
  explicit Json(Value value) : _value(std::move(value)) {}
  Value _value;
};

class JsonError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

}  // namespace engine

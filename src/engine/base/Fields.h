/*
 * Turns a record's member list into two VisitFields methods and builds on them the conversion
 * between C++ values and Json. The two-argument ToJson and FromJson are overloaded by kind of
 * value, and the one-argument forms wrap them around a fresh result. Records, lists, maps,
 * optionals and shared pointers call back into these for what they hold, so nested records convert
 * by recursion. Reading a record goes by the members it lists, so other names in the JSON are
 * passed over.
 */
#pragma once
#include <array>
#include <concepts>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "base/Json.h"

// A record names its members once, as its last line:
//
//   struct RoundStatus {
//     int score = 0;
//     std::vector<int> rows;
//     Fields(score, rows)
//   };
//
// The list serves JSON (below), templates and animation tracks. The names are the members' own; a trailing
// underscore is dropped, for names that C++ keeps for itself ("switch_"). A member that is written under
// another name stands in the list as As(StepCount, "step_count").
#define Fields(...)                                 \
  template <class Visitor>                          \
  void VisitFields(Visitor&& visit) {               \
    using ::engine::As;                             \
    __VA_OPT__(TIDE_EXPAND(TIDE_EACH(__VA_ARGS__))) \
  }                                                 \
  template <class Visitor>                          \
  void VisitFields(Visitor&& visit) const {         \
    using ::engine::As;                             \
    __VA_OPT__(TIDE_EXPAND(TIDE_EACH(__VA_ARGS__))) \
  }
// Handles one member per scan of the preprocessor. For (score, rows) the first scan writes the
// visit of score and leaves TIDE_AGAIN () (rows); the next scan makes that TIDE_EACH(rows), whose
// empty rest ends the chain.
#define TIDE_EACH(field, ...)                \
  visit(::engine::FieldName(#field), field); \
  __VA_OPT__(TIDE_AGAIN TIDE_PARENS(__VA_ARGS__))
// A macro isn't expanded inside its own expansion, so TIDE_EACH can't name itself; this hands its
// name to a later scan.
#define TIDE_AGAIN() TIDE_EACH
// Kept apart from TIDE_AGAIN so that the call is complete only one scan later.
#define TIDE_PARENS ()
// Enough for 127 members.
#define TIDE_EXPAND(...) \
  TIDE_EXPAND3(TIDE_EXPAND3(TIDE_EXPAND3(TIDE_EXPAND3(TIDE_EXPAND3(TIDE_EXPAND3(__VA_ARGS__))))))
#define TIDE_EXPAND3(...) TIDE_EXPAND2(TIDE_EXPAND2(TIDE_EXPAND2(TIDE_EXPAND2(__VA_ARGS__))))
#define TIDE_EXPAND2(...) TIDE_EXPAND1(TIDE_EXPAND1(TIDE_EXPAND1(TIDE_EXPAND1(__VA_ARGS__))))
// Changes nothing in its arguments; its worth is the extra scan they get.
#define TIDE_EXPAND1(...) __VA_ARGS__

namespace engine {

// Gives back the member itself, so a visitor can write through it. The name is read from the
// source text of the call, by FieldName.
template <class T>
constexpr T& As(T& field, std::string_view /*name*/) {
  return field;
}
constexpr std::string_view FieldName(std::string_view name) {
  // The text As(StepCount, "step_count") loses its last two characters, and what follows the first
  // quote is step_count.
  if (name.ends_with("\")")) {
    name.remove_suffix(2);
    return name.substr(name.find('"') + 1);
  }
  return name.ends_with('_') ? name.substr(0, name.size() - 1) : name;
}

struct NoVisitor {
  void operator()(std::string_view, const auto&) const {}
};
// Asks only whether the call is well formed. VisitFields returns plain void, so its body need not
// be compiled for the answer.
template <class T>
concept HasFields = requires(T& record) {
  record.VisitFields(NoVisitor{});
};

template <class T>
T FromJson(const Json& json);

// The value of a record member, or of anything else that JSON can hold. FromJson leaves `into` as it is where
// the JSON has nothing that fits, so a damaged member costs that member and keeps its default.
void ToJson(const HasFields auto& record, Json& into);
void FromJson(const Json& json, HasFields auto& into);

void ToJson(const Json& value, Json& into);
void FromJson(const Json& json, Json& into);
void FromJson(const Json& json, bool& into);
void FromJson(const Json& json, std::string& into);

void ToJson(const std::integral auto& value, Json& into) {
  // bool counts as an integral type too; without this branch true would be written as 1.
  if constexpr (std::same_as<std::remove_cvref_t<decltype(value)>, bool>) {
    into = Json(value);
  } else {
    into = Json(static_cast<int64_t>(value));
  }
}
void ToJson(const std::floating_point auto& value, Json& into) { into = Json(value); }
inline void ToJson(const std::string& value, Json& into) { into = Json(value); }
template <class T>
requires std::is_enum_v<T>
void ToJson(const T& value, Json& into) { into = Json(static_cast<int64_t>(value)); }

// A fraction is cut off: 3.7 is read as 3. For bool the plain overload above wins over this
// template.
void FromJson(const Json& json, std::integral auto& into) {
  if (json.IsNumber()) into = static_cast<std::remove_cvref_t<decltype(into)>>(json.AsInt());
}
void FromJson(const Json& json, std::floating_point auto& into) {
  if (json.IsNumber()) into = static_cast<std::remove_cvref_t<decltype(into)>>(json.AsDouble());
}
template <class T>
requires std::is_enum_v<T>
void FromJson(const Json& json, T& into) {
  // Takes whole numbers only: 2.0 or a name in quotes leaves the member as it was.
  if (json.IsInt()) into = static_cast<T>(json.AsInt());
}

template <class T>
void ToJson(const std::vector<T>& list, Json& into);
template <class T>
void FromJson(const Json& json, std::vector<T>& into);
template <class T, size_t N>
void ToJson(const std::array<T, N>& list, Json& into);
template <class T, size_t N>
void FromJson(const Json& json, std::array<T, N>& into);
template <class K, class T>
void ToJson(const std::map<K, T>& map, Json& into);
template <class K, class T>
void FromJson(const Json& json, std::map<K, T>& into);
template <class T>
void ToJson(const std::optional<T>& value, Json& into);
template <class T>
void FromJson(const Json& json, std::optional<T>& into);
template <class T>
void ToJson(const std::shared_ptr<T>& value, Json& into);
template <class T>
void FromJson(const Json& json, std::shared_ptr<T>& into);

template <class T>
Json ToJson(const T& value) {
  Json json;
  // The Json argument makes the compiler look in namespace engine when the template is used, so an
  // overload declared after this header, such as DateTime's, is found as well.
  ToJson(value, json);
  return json;
}
template <class T>
T FromJson(const Json& json) {
  T value{};
  FromJson(json, value);
  return value;
}
// A record from its text; false (and `into` untouched) when the text isn't JSON or no object.
template <HasFields T>
bool FromText(std::string_view text, T& into) {
  // Members that the text doesn't mention keep what `into` held, so a text can also be laid over a
  // filled record.
  Json json;
  if (!Json::TryParse(text, json) || !json.IsObject()) return false;
  FromJson(json, into);
  return true;
}

void ToJson(const HasFields auto& record, Json& into) {
  Json::Members members;
  record.VisitFields(
      [&](std::string_view name, const auto& field) { members.emplace_back(name, ToJson(field)); });
  into = Json::Object(std::move(members));
}
// When the JSON is no object the search finds nothing, and the whole record stays as it was.
void FromJson(const Json& json, HasFields auto& into) {
  into.VisitFields([&](std::string_view name, auto& field) {
    if (const Json* member = json.FindAnyCase(name)) FromJson(*member, field);
  });
}

template <class T>
void ToJson(const std::vector<T>& list, Json& into) {
  Json::List items;
  items.reserve(list.size());
  for (const T& item : list) items.push_back(ToJson<T>(item));
  into = Json::Array(std::move(items));
}
template <class T>
void FromJson(const Json& json, std::vector<T>& into) {
  if (!json.IsArray()) return;
  into.clear();
  // An item that doesn't fit still takes its place, with the default value: [1, "x", 3] becomes 1,
  // 0, 3 for int.
  for (const Json& item : json.Items()) into.push_back(FromJson<T>(item));
}
template <class T, size_t N>
void ToJson(const std::array<T, N>& list, Json& into) {
  into = Json::Array();
  for (const T& item : list) into.Add(ToJson(item));
}
template <class T, size_t N>
void FromJson(const Json& json, std::array<T, N>& into) {
  // Reads in place, up to the shorter of the two: [7] over {1, 2, 3} gives {7, 2, 3}, and surplus
  // items are ignored.
  for (size_t i = 0; i < N && i < json.Items().size(); ++i) FromJson(json[i], into[i]);
}

// A map's keys are texts in JSON; whole numbers are written as such.
template <class K, class T>
void ToJson(const std::map<K, T>& map, Json& into) {
  Json::Members members;
  for (auto& [key, value] : map) {
    if constexpr (std::is_convertible_v<K, std::string>) {
      members.emplace_back(key, ToJson(value));
    } else {
      members.emplace_back(std::to_string(static_cast<int64_t>(key)), ToJson(value));
    }
  }
  into = Json::Object(std::move(members));
}
template <class K, class T>
void FromJson(const Json& json, std::map<K, T>& into) {
  if (!json.IsObject()) return;
  // The map is replaced as a whole; unlike a record, it keeps no entry that the JSON lacks.
  into.clear();
  for (auto& [key, value] : json.All()) {
    if constexpr (std::is_convertible_v<K, std::string>) {
      into[key] = FromJson<T>(value);
    } else {
      into[static_cast<K>(std::strtoll(key.c_str(), nullptr, 10))] = FromJson<T>(value);
    }
  }
}

template <class T>
void ToJson(const std::optional<T>& value, Json& into) {
  into = value ? ToJson(*value) : Json();
}
template <class T>
void FromJson(const Json& json, std::optional<T>& into) {
  // Null empties it, while any other value fills it, if need be with the default: "x" gives an
  // optional int of 0. A member that is absent never gets here.
  if (json.IsNull()) {
    into.reset();
  } else {
    into = FromJson<T>(json);
  }
}
template <class T>
void ToJson(const std::shared_ptr<T>& value, Json& into) {
  into = value ? ToJson(*value) : Json();
}
template <class T>
void FromJson(const Json& json, std::shared_ptr<T>& into) {
  // Makes a new object instead of writing into the old one, so others who share the old one see no
  // change. Two pointers to one object come back as two objects.
  into = json.IsNull() ? nullptr : std::make_shared<T>(FromJson<T>(json));
}

inline void ToJson(const Json& value, Json& into) { into = value; }
inline void FromJson(const Json& json, Json& into) { into = json; }
// The present value is passed as the fallback, so anything but true or false, even 1, changes
// nothing.
inline void FromJson(const Json& json, bool& into) { into = json.AsBool(into); }
inline void FromJson(const Json& json, std::string& into) {
  if (json.IsText()) into = json.AsText();
}

}  // namespace engine

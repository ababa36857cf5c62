#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "base/Fields.h"

namespace engine {

// Records from outside that are read whole or not at all: half a set of rules would make a game that nobody
// tuned. So a member of the wrong kind makes the whole record fail, where FromJson only skips it. Unknown
// members are passed over, missing ones keep their defaults, names are found whatever their letter case, and
// a number may come as a text.
template <class T>
bool ReadWhole(const Json& json, T& into);

// A text as a record or a list; a new one with its defaults when the text holds nothing usable.
template <class T>
T ReadWhole(std::string_view text) {
  Json json;
  T record{};
  if (!Json::TryParse(text, json) || !ReadWhole(json, record)) return {};
  return record;
}

bool ReadWholeNumber(const Json& json, int64_t& into);
bool ReadWholeNumber(const Json& json, double& into);
bool ReadWholeFlag(const Json& json, bool& into);
bool ReadWholeText(const Json& json, std::string& into);

template <class T>
constexpr bool isList = false;
template <class T>
constexpr bool isList<std::vector<T>> = true;
template <class T>
constexpr bool isOptional = false;
template <class T>
constexpr bool isOptional<std::optional<T>> = true;

template <class T>
bool ReadWhole(const Json& json, T& into) {
  if (json.IsNull()) {
    if constexpr (!std::is_arithmetic_v<T>) into = {};
    return true;
  }
  if constexpr (HasFields<T>) {
    if (!json.IsObject()) return false;
    bool fits = true;
    into.VisitFields([&](std::string_view name, auto& field) {
      if (auto member = json.FindAnyCase(name)) fits = fits && ReadWhole(*member, field);
    });
    return fits;
  } else if constexpr (isList<T>) {
    if (!json.IsArray()) return false;
    into.clear();
    for (auto& item : json.Items())
      if (!ReadWhole(item, into.emplace_back())) return false;
    return true;
  } else if constexpr (isOptional<T>) {
    return ReadWhole(json, into.emplace());
  } else if constexpr (std::same_as<T, bool>) {
    return ReadWholeFlag(json, into);
  } else if constexpr (std::same_as<T, std::string>) {
    return ReadWholeText(json, into);
  } else {
    std::conditional_t<std::integral<T>, int64_t, double> value;
    if (!ReadWholeNumber(json, value)) return false;
    if constexpr (std::integral<T>)
      if (!std::in_range<T>(value)) return false;
    into = static_cast<T>(value);
    return true;
  }
}

}  // namespace engine

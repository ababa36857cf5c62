/*
 * Turns text into JSON and back, and reads single members as the type the caller asks for. Numbers
 * of a suitable kind are converted directly; other members become text in TextOf and go through
 * Parse, so that a number written as a string counts as well.
 */
#include "utility/JsonValues.h"

#include <type_traits>

#include "app/tools/NumberText.h"
#include "utility/log/Logger.h"

namespace game::Utility {

using engine::Json;

namespace {

// A whole number is written without a fraction, wherever it comes from.
std::string TextOf(const Json& value) {
  if (value.IsText()) return value.AsText();
  return value.IsDouble() ? fmt::format("{}", value.AsDouble()) : value.Text();
}

template <class T>
std::optional<T> Parse(const Json& value) {
  auto allowed = std::is_integral_v<T> ? game::NumberText::Whole : game::NumberText::Real;
  return game::NumberText::Read<T>(TextOf(value), allowed);
}

}  // namespace

std::optional<Json> OrvaneJson::Deserialize(std::string_view text) {
  // Answered before parsing, so an empty text leaves no line in the log.
  if (text.empty()) return std::nullopt;
  try {
    return Json::Parse(text);
  } catch (const engine::JsonError& error) {
    Logger("OrvaneJson").LogException(error);
    return std::nullopt;
  }
}

std::string OrvaneJson::Serialize(const Json& value, bool humanReadable, int indentSpaces) {
  return humanReadable ? value.Pretty(indentSpaces) : value.Text();
}

std::optional<int> DicUtility::TryGetInt(const Json& map, std::string_view key) {
  const Json& member = map[key];
  // A double takes the way through text: 3.0 becomes "3" and can be read as a whole number.
  return member.IsInt() ? NumberText::CutOff<int>(member.AsDouble()) : Parse<int>(member);
}

std::optional<int64_t> DicUtility::TryGetLong(const Json& map, std::string_view key) {
  const Json& member = map[key];
  // Taken as it is, because a double holds whole numbers exactly only up to 2^53: 9007199254740993
  // would come back as 9007199254740992.
  if (member.IsInt()) return member.AsInt();
  return member.IsDouble() ? NumberText::CutOff<int64_t>(member.AsDouble()) : Parse<int64_t>(member);
}

std::optional<float> DicUtility::TryGetFloat(const Json& map, std::string_view key) {
  const Json& member = map[key];
  return member.IsNumber() ? static_cast<float>(member.AsDouble()) : Parse<float>(member);
}

std::optional<double> DicUtility::TryGetDouble(const Json& map, std::string_view key) {
  const Json& member = map[key];
  return member.IsNumber() ? member.AsDouble() : Parse<double>(member);
}

std::optional<std::string> DicUtility::TryGetString(const Json& map, std::string_view key) {
  // Only a missing member gives nothing. One that is there but isn't text, such as an array, comes
  // back written out as JSON.
  const Json* member = map.Find(key);
  if (!member) return std::nullopt;
  return TextOf(*member);
}

}  // namespace game::Utility

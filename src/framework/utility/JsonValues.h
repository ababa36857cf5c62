#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "base/Json.h"

namespace game::Utility {

// JSON from and for others: what can't be read or written costs a line in the log, never a failure.
class OrvaneJson {
 public:
  static std::optional<engine::Json> Deserialize(std::string_view text);
  static std::string Serialize(const engine::Json& value, bool humanReadable = false, int indentSpaces = 2);
};

// Reads the members of a JSON object as the type that the caller wants, whatever kind of number or text they
// were written as; too large is the largest. Nothing when there is none or it doesn't fit:
//
//   int lives = DicUtility::TryGetInt(answer, "lives").value_or(3);
class DicUtility {
 public:
  static std::optional<int> TryGetInt(const engine::Json& map, std::string_view key);
  static std::optional<int64_t> TryGetLong(const engine::Json& map, std::string_view key);
  static std::optional<float> TryGetFloat(const engine::Json& map, std::string_view key);
  static std::optional<double> TryGetDouble(const engine::Json& map, std::string_view key);
  static std::optional<std::string> TryGetString(const engine::Json& map, std::string_view key);
};

}  // namespace game::Utility

#include "base/Whole.h"

#include <charconv>
#include <cmath>

namespace engine {

bool ReadWholeNumber(const Json& json, double& into) {
  into = json.AsDouble();
  if (!json.IsText()) return json.IsNumber();
  auto& text = json.AsText();
  auto end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, into);
  return error == std::errc() && stop == end;
}

bool ReadWholeNumber(const Json& json, int64_t& into) {
  if (json.IsInt()) {
    into = json.AsInt();
    return true;
  }
  double value;
  if (!ReadWholeNumber(json, value) || value != std::trunc(value) || std::abs(value) > 9e15) return false;
  into = static_cast<int64_t>(value);
  return true;
}

bool ReadWholeFlag(const Json& json, bool& into) {
  auto& text = json.AsText();
  if (json.IsBool()) {
    into = json.AsBool();
  } else if (text == "true" || text == "True") {
    into = true;
  } else if (text == "false" || text == "False") {
    into = false;
  } else {
    return false;
  }
  return true;
}

bool ReadWholeText(const Json& json, std::string& into) {
  if (json.IsObject() || json.IsArray()) return false;
  into = json.Plain();
  return true;
}

}  // namespace engine

#include "draw/Painter.h"

#include <algorithm>

namespace engine {

void Material::Set(std::string_view name, float value) {
  auto known = std::ranges::find(values, name, &std::pair<std::string, float>::first);
  if (known != values.end()) {
    known->second = value;
  } else {
    values.emplace_back(name, value);
  }
}

float Material::Get(std::string_view name) const {
  auto known = std::ranges::find(values, name, &std::pair<std::string, float>::first);
  return known == values.end() ? 0 : known->second;
}

}  // namespace engine

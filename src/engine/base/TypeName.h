#pragma once
#include <string_view>

namespace engine {

// A type's own name without its namespaces: "Messenger" for OVF::Messenger.
template <class T>
constexpr std::string_view TypeName() {
  std::string_view name = __PRETTY_FUNCTION__;  // "... TypeName() [T = OVF::Messenger]"
  name = name.substr(name.find("[T = ") + 5);
  name.remove_suffix(1);
  size_t arguments = name.find('<');
  size_t colon = name.substr(0, arguments).rfind(':');
  return colon == name.npos ? name : name.substr(colon + 1);
}

}  // namespace engine

#pragma once
#include <any>
#include <map>
#include <string>
#include <string_view>

namespace game {

// What the round asks of the screen ("BlocksFallStart", with the blocks that fall), and as a Command the
// answer ("BlocksFallEnd"). Which name carries what stands beside the names.
struct Message {
  using Arguments = std::map<std::string, std::any, std::less<>>;

  std::string name;
  std::any payload;
  Arguments arguments;

  // Null, or the given default, when it carries nothing of that type.
  template <class T>
  const T* Get() const {
    return std::any_cast<T>(&payload);
  }
  template <class T>
  T Argument(std::string_view key, T otherwise = {}) const {
    auto found = arguments.find(key);
    const T* value = found == arguments.end() ? nullptr : std::any_cast<T>(&found->second);
    return value ? *value : otherwise;
  }
};
using Command = Message;

}  // namespace game

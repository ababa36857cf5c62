#pragma once
#include <string_view>

#include "base/Fields.h"

namespace game {

// Reads tables from the game's content and from the host's configuration. A table that isn't there or can't
// be read is an empty one, and a line in the log says why.
class ConfigTableLoader {
 public:
  template <class T>
  static T LoadTable(std::string_view address) {
    return engine::FromJson<T>(ReadContent(address));
  }
  template <class T>
  static T GetConfigMap(std::string_view key) {
    return engine::FromJson<T>(ReadConfigMap(key));
  }
  template <class T>
  static T GetConfigList(std::string_view key) {
    return engine::FromJson<T>(ReadConfigList(key));
  }

 private:
  static engine::Json ReadContent(std::string_view address);
  static engine::Json ReadConfigMap(std::string_view key);
  static engine::Json ReadConfigList(std::string_view key);
};

}  // namespace game

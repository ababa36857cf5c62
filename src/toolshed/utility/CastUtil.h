#pragma once
#include <optional>
#include <string_view>
#include <type_traits>

#include "base/Json.h"
#include "scene/Object.h"

namespace game {

class CastUtil {
 public:
  // What lies at a path below an object ("content/title"), as the object itself or its component of that
  // kind:
  //
  //   CastUtil::FindObject<engine::Label>(Owner(), "content/title")
  template <class T>
  static T* FindObject(const engine::Object& parent, std::string_view path) {
    engine::Object* found = path.empty() ? nullptr : parent.Child(path);
    if constexpr (std::is_same_v<T, engine::Object>) {
      return found;
    } else {
      return found ? found->Get<T>() : nullptr;
    }
  }

  // The table that a property list (the XML kind) holds; none when it holds something else or can't be read.
  static std::optional<engine::Json> ParsePlistByteArray(std::string_view bytes);
};

}  // namespace game

#pragma once
#include <string>

#include "base/Fields.h"

namespace game {

// Something that the player can win and keep ("Application.data_collection" is a list of these).
struct CollectionItemData {
  int id = 0;
  std::string type, name_key, descriptionKey, Bundle, GroupName;
  Fields(id, type, name_key, descriptionKey, Bundle, GroupName)
};

}  // namespace game

#pragma once
#include <string_view>

#include "base/Fields.h"
#include "scene/Object.h"

namespace game {

// Short messages for developers, stacked below the board. In a build for players nobody sees them.
class DeveloperToasts : public engine::Component {
 public:
  const engine::TemplateNode* toast = nullptr;  // has a child "text"
  Fields(toast)

  void ShowToast(std::string_view str);

 private:
  std::vector<engine::Ref<engine::Object>> _toastList;  // oldest first
};

}  // namespace game

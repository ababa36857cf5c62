#pragma once
#include <string_view>

#include "services/dialogs/NamedCopies.h"

namespace game {

// Short notices by name. Each fades in, stays to be read, and fades out by itself.
class ManagerToast {
 public:
  static void ShowIn(engine::Object& root);
  static void AddTemplate(std::string_view name, const engine::TemplateNode* from);
  static bool HasTemplate(std::string_view name);
  static void Create(std::string_view name);
  static void Destroy(std::string_view name);          // at once, before it has faded
  static engine::Object* Find(std::string_view name);  // null when it isn't there

 private:
  static NamedCopies& The();
};

}  // namespace game

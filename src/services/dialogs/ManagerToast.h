#pragma once
#include <string_view>

#include "services/dialogs/NamedCopies.h"

namespace game {

// Short notices by name. Each fades in, stays to be read, and fades out by itself.
class ManagerToast {
 public:
  static void InitData(engine::Object& root);
  static void AddDialog(std::string_view name, const engine::TemplateNode* from);
  static void CreateDialog(std::string_view name);
  static void DestroyDialog(std::string_view name);
  static bool IsExistDialogRes(std::string_view name);
  static engine::Object* IsExistDialog(std::string_view name);

 private:
  static NamedCopies& The();
};

}  // namespace game

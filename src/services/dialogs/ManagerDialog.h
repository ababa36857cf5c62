#pragma once
#include <string_view>

#include "services/dialogs/NamedCopies.h"

namespace game {

class BaseDialog;

// The dialogs that anybody can show and close by a plain name. Of each name one is on the screen at most.
class ManagerDialog {
 public:
  static void InitData(engine::Object& root);  // each scene's "CanvasDialogGroup"

  static void AddDialog(std::string_view name, const engine::TemplateNode* from);
  static engine::Object* CreateDialog(std::string_view name);
  // Closes at once; its template goes with it when asked, unless it is one that always stays.
  static void DestroyDialog(std::string_view name, bool needRelease);
  // Closes after the dialog's own animation.
  static void DestroyDialog(std::string_view name, BaseDialog* dialog);

  static bool StaysLoaded(std::string_view name);  // it comes so often that its template never goes
  static bool IsExistDialogRes(std::string_view name);
  static void RemoveDialogByName(std::string_view name);  // the template only
  static engine::Object* IsExistDialog(std::string_view name);
  static bool IsTargetDialogExist(std::string_view name) { return IsExistDialog(name) != nullptr; }
  static std::string_view NameOf(const engine::Object& dialog);  // "" when it isn't open
  static bool IsDialogInScene();

 private:
  static NamedCopies& The();
};

}  // namespace game

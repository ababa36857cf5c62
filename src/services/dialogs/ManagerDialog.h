#pragma once
#include <string_view>

#include "services/dialogs/NamedCopies.h"

namespace game {

class BaseDialog;

// The dialogs that anybody can show and close by a plain name. Of each name one is on the screen at most.
class ManagerDialog {
 public:
  static void ShowIn(engine::Object& root);  // each scene's "CanvasDialogGroup"

  static void AddTemplate(std::string_view name, const engine::TemplateNode* from);
  static bool HasTemplate(std::string_view name);
  static void ForgetTemplate(std::string_view name);
  static bool StaysLoaded(std::string_view name);  // it comes so often that its template never goes

  static engine::Object* Create(std::string_view name);
  static engine::Object* Find(std::string_view name);            // null when it isn't open
  static std::string_view NameOf(const engine::Object& dialog);  // "" when it isn't open
  static bool IsAnyOpen();

  // After its own animation, with its template, unless that always stays.
  static void Close(std::string_view name, BaseDialog* dialog);
  static void DestroyWithTemplate(std::string_view name);  // the same at once
  static void Destroy(std::string_view name);              // at once, without it

 private:
  static void GiveBackTemplate(std::string_view name);
  static NamedCopies& The();
};

}  // namespace game

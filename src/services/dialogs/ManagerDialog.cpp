#include "services/dialogs/ManagerDialog.h"

#include <algorithm>

#include "app/Lasting.h"
#include "scene/Template.h"
#include "services/dialogs/BaseDialog.h"
#include "state/AssetTools.h"

namespace game {

using engine::Object;

NamedCopies& ManagerDialog::The() {
  struct Dialogs : NamedCopies {};
  return Lasting<Dialogs>();
}

void ManagerDialog::ShowIn(Object& root) { The().root = root; }

void ManagerDialog::AddTemplate(std::string_view name, const engine::TemplateNode* from) {
  The().Add(name, from);
}

Object* ManagerDialog::Create(std::string_view name) {
  if (!The().root) The().root = Object::Find("DontDestoryCanvas");
  return The().Create(name);
}

void ManagerDialog::Destroy(std::string_view name) { The().Destroy(name); }

void ManagerDialog::DestroyWithTemplate(std::string_view name) {
  GiveBackTemplate(name);
  Destroy(name);
}

void ManagerDialog::GiveBackTemplate(std::string_view name) {
  const engine::TemplateNode* from = The().Template(name);
  if (!from || StaysLoaded(name)) return;
  AssetTools::ReleaseInstalled(from->file);
  The().Forget(name);
}

void ManagerDialog::Close(std::string_view name, BaseDialog* dialog) {
  engine::Ref<Object> living = The().Living(name);
  if (!dialog || !living) return Destroy(name);
  dialog->isClosing = true;
  dialog->PlayCloseAnim([name = std::string(name), living] {
    GiveBackTemplate(name);
    The().Destroy(name, living);
  });
}

bool ManagerDialog::StaysLoaded(std::string_view name) {
  return name == "Hover" || name == "MiniGameSkillDescription" || name == "MiniGameScoreDialog" ||
         name.starts_with("MiniGameIntroDialog") || name == "SettingsDialog";
}
bool ManagerDialog::HasTemplate(std::string_view name) { return The().Template(name) != nullptr; }
void ManagerDialog::ForgetTemplate(std::string_view name) { The().Forget(name); }
Object* ManagerDialog::Find(std::string_view name) { return The().Living(name); }
std::string_view ManagerDialog::NameOf(const Object& dialog) { return The().NameOf(dialog); }
bool ManagerDialog::IsAnyOpen() { return The().HasLiving(); }

}  // namespace game

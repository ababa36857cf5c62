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

void ManagerDialog::InitData(Object& root) { The().root = root; }

void ManagerDialog::AddDialog(std::string_view name, const engine::TemplateNode* from) {
  The().Add(name, from);
}

Object* ManagerDialog::CreateDialog(std::string_view name) {
  if (!The().root) The().root = Object::Find("DontDestoryCanvas");
  return The().Create(name);
}

void ManagerDialog::DestroyDialog(std::string_view name, bool needRelease) {
  if (const engine::TemplateNode* from = The().Template(name); from && needRelease && !StaysLoaded(name)) {
    AssetTools::UnloadAddressablesAssets(from->file);
    The().Forget(name);
  }
  The().Destroy(name);
}

void ManagerDialog::DestroyDialog(std::string_view name, BaseDialog* dialog) {
  engine::Ref<Object> living = The().Living(name);
  if (!dialog || !living) return The().Destroy(name);
  dialog->isClosing = true;
  dialog->PlayCloseAnim([name = std::string(name), living] { The().Destroy(name, living); });
}

bool ManagerDialog::StaysLoaded(std::string_view name) {
  return name == "Hover" || name == "MiniGameSkillDescription" || name == "MiniGameScoreDialog" ||
         name.starts_with("MiniGameIntroDialog") || name == "SettingsDialog";
}
bool ManagerDialog::IsExistDialogRes(std::string_view name) { return The().Template(name) != nullptr; }
void ManagerDialog::RemoveDialogByName(std::string_view name) { The().Forget(name); }
Object* ManagerDialog::IsExistDialog(std::string_view name) { return The().Living(name); }
std::string_view ManagerDialog::NameOf(const Object& dialog) { return The().NameOf(dialog); }
bool ManagerDialog::IsDialogInScene() { return The().HasLiving(); }

}  // namespace game

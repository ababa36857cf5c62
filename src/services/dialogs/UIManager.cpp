/*
 * Makes dialogs from templates under one root node and closes them again. The header's OpenNew
 * asks Find whether the type is open, then calls Create for the object and Show for the caller's
 * init and the opening animation. _activeList refers to a dialog from Create until Close. InitData
 * has to come first, since Create returns null without a root.
 */
#include "services/dialogs/UIManager.h"

#include <algorithm>

#include "base/Failure.h"
#include "base/Log.h"
#include "scene/Template.h"
#include "services/dialogs/ManagerDialog.h"

namespace game {

using engine::Log;
using engine::Object;

BaseDialog* UIManager::Find(Test test) const {
  auto found = std::ranges::find_if(_activeList, [&](auto& dialog) { return dialog && test(*dialog); });
  return found == _activeList.end() ? nullptr : found->Get();
}

BaseDialog* UIManager::Create(std::string_view address) {
  // Dialogs destroyed without Close leave empty Refs behind, which are dropped here.
  std::erase_if(_activeList, [](auto& dialog) { return !dialog; });
  const engine::TemplateNode* from = _rootNode ? engine::Templates::Find(address) : nullptr;
  if (!from) return nullptr;
  Object* object = Object::Make(from, _rootNode.Get());
  object->place.scale = {1, 1};
  BaseDialog* dialog = object->Get<BaseDialog>();
  if (dialog) {
    _activeList.push_back(dialog);
  } else {
    Log::Error("OpenDialogError------------  {}: its template has no dialog", address);
    object->Destroy();
  }
  return dialog;
}

void UIManager::Show(BaseDialog& dialog, const std::function<void()>& init) {
  // An exception from init skips the show animation and ends here. The dialog stays in
  // _activeList, and the caller still gets it.
  try {
    init();
    dialog.PlayShowAnim();
  } catch (...) {
    Log::Error("OpenDialogError------------  {}", engine::FailureText());
  }
}

void UIManager::Close(BaseDialog* ui) {
  if (!ui) return;
  // It leaves the list before the animation starts, so the same class can be opened anew while
  // this one is still closing.
  std::erase_if(_activeList, [&](auto& dialog) { return dialog == ui; });
  // The Ref covers a dialog that is destroyed before its animation ends. `path` refers into the
  // dialog, so it has to be used before Destroy.
  ui->PlayCloseAnim([closing = engine::Ref(ui)] {
    if (!closing) return;
    const std::string& path = closing->AssetsPath;
    if (!path.empty() && !ManagerDialog::StaysLoaded(path)) AssetTools::UnloadAddressablesAssets(path);
    closing->Owner().Destroy();
  });
}

}  // namespace game

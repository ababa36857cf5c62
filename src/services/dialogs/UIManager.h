#pragma once
#include <concepts>
#include <functional>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "app/Singleton.h"
#include "base/Ref.h"
#include "services/dialogs/BaseDialog.h"
#include "state/AssetTools.h"
#include "state/neighbours/AssetBundles.h"

namespace game {

// Opens and closes the dialogs that are known by their class; of each class one is open at most.
//
//   UIManager::Instance().Open<GiftDescriptionDialog>("GiftDescriptionDialog",
//                                                     [id](auto& dialog) { dialog.RefreshUI(id); });
//
// A class of dialogs means itself alone, none that derives from it; an interface means whoever implements it.
class UIManager : public Singleton<UIManager> {
 public:
  void InitData(engine::Object& root) { _rootNode = root; }

  // `init` prepares the dialog before it is seen. Nothing happens when one is open already. What it was made
  // from is given back when it closes.
  template <class T>
  void Open(std::string_view address, std::function<void(T&)> init = nullptr) {
    if (BaseDialog* dialog = OpenNew(address, std::move(init))) dialog->AssetsPath = address;
  }
  template <class T>
  void OpenFromBundle(std::string_view path, std::function<void(T&)> init = nullptr) {
    BaseDialog* dialog = OpenNew(path, std::move(init));
    if (dialog && AssetBundles::Get().Load(path))
      AssetTools::AddObjCreateByAbToUpdateRelease(&dialog->Owner(), path, true);
  }
  template <class T>
  void Close();
  void Close(BaseDialog* ui);
  template <class T>
  bool DialogIsShow() const {
    return Find(&Is<T>) != nullptr;
  }

 private:
  using Test = bool (*)(const BaseDialog&);
  template <class T>
  static bool Is(const BaseDialog& dialog) {
    if constexpr (std::derived_from<T, BaseDialog>) return typeid(dialog) == typeid(T);
    return dynamic_cast<const T*>(&dialog) != nullptr;
  }
  BaseDialog* Find(Test test) const;
  template <class T>
  BaseDialog* OpenNew(std::string_view address, std::function<void(T&)> init);
  BaseDialog* Create(std::string_view address);
  void Show(BaseDialog& dialog, const std::function<void()>& init);

  engine::Ref<engine::Object> _rootNode;
  std::vector<engine::Ref<BaseDialog>> _activeList;  // oldest first
};

template <class T>
BaseDialog* UIManager::OpenNew(std::string_view address, std::function<void(T&)> init) {
  BaseDialog* dialog = DialogIsShow<T>() ? nullptr : Create(address);
  if (dialog)
    Show(*dialog, [&] {
      if (init) init(dynamic_cast<T&>(*dialog));
    });
  return dialog;
}

template <class T>
void UIManager::Close() {
  for (auto& dialog : std::vector(_activeList))
    if (dialog && Is<T>(*dialog)) Close(dialog.Get());
}

}  // namespace game

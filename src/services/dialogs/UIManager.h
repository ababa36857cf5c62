#pragma once
#include <concepts>
#include <functional>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "app/Singleton.h"
#include "base/Ref.h"
#include "services/dialogs/BaseDialog.h"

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

  // `init` prepares the dialog before it is seen. Nothing happens when one is open already.
  template <class T>
  void Open(std::string_view address, std::function<void(T&)> init = nullptr);
  template <class T>
  void OpenFromBundle(std::string_view path, std::function<void(T&)> init = nullptr) {
    Open<T>(path, std::move(init));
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
  BaseDialog* Create(std::string_view address);
  void Show(BaseDialog& dialog, const std::function<void()>& init);

  engine::Ref<engine::Object> _rootNode;
  std::vector<engine::Ref<BaseDialog>> _activeList;  // oldest first
};

template <class T>
void UIManager::Open(std::string_view address, std::function<void(T&)> init) {
  if (DialogIsShow<T>()) return;
  if (BaseDialog* dialog = Create(address))
    Show(*dialog, [&] {
      if (init) init(dynamic_cast<T&>(*dialog));
    });
}

template <class T>
void UIManager::Close() {
  for (auto& dialog : std::vector(_activeList))
    if (dialog && Is<T>(*dialog)) Close(dialog.Get());
}

}  // namespace game

/*
 * Shows debug messages as a stack that grows upwards: a new toast appears at the lowest place
 * after the older ones have moved up.
 */
#include "services/dialogs/notices/DeveloperToasts.h"

#include "canvas/Label.h"
#include "host/PlatformBridge.h"
#include "motion/Tween.h"

namespace game {

using engine::Object;
using engine::Tween;

namespace {
constexpr float lineHeight = 110, lowest = -700;
constexpr float readSeconds = 2, fadeSeconds = 1;
}  // namespace

void DeveloperToasts::ShowToast(std::string_view str) {
  if (!toast || !PlatformBridge::isDebug()) return;
  // Toasts that have faded destroyed themselves and left empty Refs, which must go before the loop
  // below dereferences the entries.
  std::erase_if(_toastList, [](auto& shown) { return !shown; });
  // With three messages in quick succession the oldest ends up at -700 + 2 * 110 = -480.
  for (auto& shown : _toastList) shown->SetPosition(shown->Position() + engine::Vec2{0, lineHeight});

  Object& fresh = *Object::Make(toast, &Owner());
  fresh.SetPosition({0, lowest});
  if (Object* text = fresh.Child("text")) text->Get<engine::Label>()->Say(str);
  _toastList.push_back(fresh);
  // The fade starts after 2 seconds and takes 1, so a toast is gone after 3.
  Start(Tween::Fade(fresh, 0, fadeSeconds)
            .After(readSeconds)
            .With(engine::Ease::Linear)
            .Then([toast = engine::Ref(fresh)] { toast->Destroy(); }));
}

}  // namespace game

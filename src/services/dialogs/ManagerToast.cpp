/*
 * Keeps the toast templates and the living toasts in one shared NamedCopies, and runs a toast
 * through a tween that fades it in, waits and fades it out. ShowIn and AddTemplate have to come
 * before Create, which otherwise gets no copy and shows nothing. Destroy takes a toast away
 * without waiting for the tween.
 */
#include "services/dialogs/ManagerToast.h"

#include "app/Lasting.h"
#include "motion/Tween.h"

namespace game {

using engine::Ease;
using engine::Object;
using engine::Tween;

namespace {
constexpr float fadeSeconds = 2, readSeconds = 2;
}

NamedCopies& ManagerToast::The() {
  struct Toasts : NamedCopies {};
  return Lasting<Toasts>();
}

void ManagerToast::ShowIn(Object& root) { The().root = root; }

void ManagerToast::AddTemplate(std::string_view name, const engine::TemplateNode* from) {
  The().Add(name, from);
}

void ManagerToast::Create(std::string_view name) {
  Object* toast = The().Create(name);
  if (!toast) return;
  // The callback runs after 2 + 2 + 2 = 6 seconds, when the caller's view may be gone, so it holds
  // its own copy of the name. The Ref keeps it from removing a newer toast of the same name.
  Start(Tween::Row(toast)
            .Next(Tween::Fade(*toast, 1, fadeSeconds).With(Ease::Linear))
            .Wait(readSeconds)
            .Next(Tween::Fade(*toast, 0, fadeSeconds).With(Ease::Linear))
            .Call([name = std::string(name), toast = engine::Ref(toast)] { The().Destroy(name, toast); }));
}

void ManagerToast::Destroy(std::string_view name) { The().Destroy(name); }

bool ManagerToast::HasTemplate(std::string_view name) { return The().Template(name) != nullptr; }
Object* ManagerToast::Find(std::string_view name) { return The().Living(name); }

}  // namespace game

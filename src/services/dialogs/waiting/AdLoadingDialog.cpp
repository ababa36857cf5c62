/*
 * Waits one second after the start and then calls the function given to Opened, if there is one.
 */
#include "services/dialogs/waiting/AdLoadingDialog.h"

#include "base/Clock.h"

namespace game {

void AdLoadingDialog::Opened(std::function<void()> closed) { _closed = std::move(closed); }

void AdLoadingDialog::Started() {
  // The dialog is passed as a parameter because captures would die with the temporary lambda while
  // the coroutine is suspended.
  Run([](AdLoadingDialog& dialog) -> engine::Task<> {
    co_await engine::Seconds(1);
    // Calls a copy, so the callback may destroy the dialog and _closed with it.
    if (auto closed = dialog._closed) closed();
  }(*this));
}

}  // namespace game

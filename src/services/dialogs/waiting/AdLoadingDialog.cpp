#include "services/dialogs/waiting/AdLoadingDialog.h"

#include "base/Clock.h"

namespace game {

void AdLoadingDialog::Started() {
  Run([](AdLoadingDialog& dialog) -> engine::Task<> {
    co_await engine::Seconds(1);
    if (auto cb = dialog.CB) cb();
  }(*this));
}

}  // namespace game

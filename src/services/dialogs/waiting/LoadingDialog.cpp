/*
 * Turns the loading icon steadily and without end, in unscaled time so that it goes on while game
 * time stands still.
 */
#include "services/dialogs/waiting/LoadingDialog.h"

#include "motion/Tween.h"

namespace game {

void LoadingDialog::Started() {
  if (!loadingIcon || speed <= 0) return;
  // One turn takes 1 / speed seconds, so speed 2 gives half a second.
  Start(engine::Tween::Turn(*loadingIcon, -360, 1 / speed)
            .By()
            .With(engine::Ease::Linear)
            .Unscaled()
            .Endless());
}

}  // namespace game

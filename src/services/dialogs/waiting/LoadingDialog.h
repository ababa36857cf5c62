#pragma once
#include "services/dialogs/NamedDialog.h"

namespace game {

// Something takes a while: a ring turns until it is there.
class LoadingDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> loadingIcon;
  float speed = 1;  // turns a second
  Fields(loadingIcon, speed)

  void Started() override;
};

}  // namespace game

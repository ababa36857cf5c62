#pragma once
#include <functional>

#include "services/dialogs/NamedDialog.h"

namespace game {

// Tells the player that an ad is coming, a moment before it covers everything.
class AdLoadingDialog : public NamedDialog {
 public:
  std::function<void()> CB;  // the moment is over
  void Started() override;
};

}  // namespace game

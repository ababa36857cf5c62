#pragma once
#include <functional>

#include "services/dialogs/NamedDialog.h"

namespace game {

// Tells the player that an ad is coming, a moment before it covers everything.
class AdLoadingDialog : public NamedDialog {
 public:
  void Opened(std::function<void()> closed);  // told when the moment is over
  void Started() override;

 private:
  std::function<void()> _closed;
};

}  // namespace game

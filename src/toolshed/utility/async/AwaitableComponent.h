#pragma once
#include "scene/Component.h"
#include "utility/async/AwaitAble.h"

namespace game::Utility {

// Something on the screen that others wait for: co_await gift.Operation(). It is over when the component says
// so, at the latest when it is destroyed.
class AwaitableComponent : public engine::Component {
 public:
  IAwaiter Operation() const { return _operation; }
  bool IsDone() const { return _operation->IsDone(); }
  std::string Error() const { return _operation->Error(); }

  void Done() { _operation->Done(); }
  void Cancel() {
    if (IsDone()) return;
    _operation->Cancel();
    OnCancel();
  }
  void Destroyed() override { Done(); }

 protected:
  void Restart() { _operation = std::make_shared<SimpleAsyncOperation>(); }  // forgets who was waiting
  virtual void OnCancel() {}

 private:
  std::shared_ptr<SimpleAsyncOperation> _operation = std::make_shared<SimpleAsyncOperation>();
};

}  // namespace game::Utility

#pragma once
#include "buses/Message.h"
#include "scene/Component.h"

namespace game {

class GamePlayDialog;

// The screen's end of the two buses: hands each request of the round to the board's view, together with the
// answer that the round waits for. What this screen doesn't show is answered at once.
class UIAcceptor : public engine::Component {
 public:
  void Started() override;

 private:
  GamePlayDialog& Board() const;
  void TakeBlocksMessage(const Message& message);
  void TakeEffectMessage(const Message& message);
  void TakeGameMessage(const Message& message);
};

}  // namespace game

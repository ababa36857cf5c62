#pragma once
#include <string>

#include "scene/Component.h"

namespace game {

// For testers: how long and short lines look in Kip's bubbles, and whether their links can be tapped. In the
// empty line of the chat each press of the space key shows another one. Stands beside its ChatPanel.
class ChatTrial : public engine::Component {
 public:
  void Started() override;

 private:
  void Typed(const std::string& text);
  size_t _next = 0;
};

}  // namespace game

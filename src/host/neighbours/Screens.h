#pragma once
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// The dialogs that the phone can ask for, and what it may want to know about the screen.
class Screens : public Neighbour<Screens> {
 public:
  virtual bool IsGameOverShown() { return false; }
  virtual bool IsHomePageShown() { return false; }
  virtual void ShowHover(std::string_view /*text*/, int /*seconds*/) {}  // a few words that go by themselves
  virtual void ShowGDPRDialog() {}
  virtual void ShowChatPanel(std::string_view /*entrance*/) {}
  virtual void ShowHighLightDialog() {}
};

}  // namespace game

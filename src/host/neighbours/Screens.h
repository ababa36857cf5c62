#pragma once
#include <string>
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// The dialogs that the phone can ask for, and what it may want to know about the screen.
class Screens : public Neighbour<Screens> {
 public:
  virtual bool IsGameOverShown() { return false; }
  virtual bool IsHomePageShown() { return false; }
  virtual void ShowGDPRDialog() {}
  virtual void ShowChatPanel(std::string_view /*entrance*/) {}
  virtual void ShowHighLightDialog() {}
};

// The words of the player's language.
class Texts : public Neighbour<Texts> {
 public:
  virtual std::string GetString(std::string_view id) { return std::string(id); }
};

}  // namespace game

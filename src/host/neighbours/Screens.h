#pragma once
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// The dialogs that the phone and the modes can ask for, and what they may want to know about the screen.
class Screens : public Neighbour<Screens> {
 public:
  virtual void Open(std::string_view /*dialog*/, std::string_view /*word*/ = "") {}  // by its template's name
  virtual bool IsOpen(std::string_view /*dialog*/) { return false; }
  virtual bool IsGameOverShown() { return false; }
  virtual bool IsHomePageShown() { return false; }
  virtual void ShowHover(std::string_view /*text*/, int /*seconds*/) {}  // a few words that go by themselves
  virtual void ShowGDPRDialog() {}
  virtual void ShowChatPanel(std::string_view /*entrance*/) {}
  virtual void ShowHighLightDialog() {}
};

}  // namespace game

#pragma once
#include <string>
#include <string_view>

#include "host/HostMessages.h"
#include "scene/Component.h"

namespace game {

// Hears what a tracking service has to say, for a scene of its own: developers read all of it, and who
// brought the player is passed on. In the game `SourceListener` does that, for everybody who wants to know.
class TrackerListener : public engine::Component, public HostListener {
 public:
  void Started() override;
  void Hear(std::string_view message, const std::string& text) override;
};

}  // namespace game

#pragma once
#include <string_view>

#include "app/Singleton.h"

namespace game {

// Events for the remote configuration that arise while an ad or a dialog has the screen. They are kept in the
// player's store, survive a restart, and go out once the ad has closed or the round is over.
class DeferredRuleEvents : public Singleton<DeferredRuleEvents> {
 public:
  DeferredRuleEvents();

  void Add(std::string_view name, std::string_view value);
  void AddOfTopic(std::string_view topic, std::string_view name, std::string_view value);
  void SendAll();
};

}  // namespace game

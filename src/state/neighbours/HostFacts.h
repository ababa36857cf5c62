#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// Who the phone says it is. Error 0 means that it could tell.
struct DeviceIdentity {
  std::string id, kind;
  int error = 0;
};

// What the phone knows about this copy of the game and about who plays it.
class HostFacts : public Neighbour<HostFacts> {
 public:
  virtual bool IsDebugBuild() { return false; }
  virtual std::string AppIdentifier() { return ""; }
  // The guard against made-up ad clicks has marked the player.
  virtual bool LooksLikeFakeClicks() { return false; }
  virtual void MarkFakeClicks(int /*status*/) {}  // 0 takes the mark away

  // Identities under which other services know the player: an id and its kind with "|" between them.
  virtual std::string CustomerUserIdAndType() { return ""; }
  virtual std::string NewCustomerUserIdAndType() { return ""; }
  // None when the phone's own identity isn't to be used.
  virtual std::optional<DeviceIdentity> PhoneIdentity() { return std::nullopt; }
  virtual void UseCustomerUserId(std::string_view /*id*/) {}
};

}  // namespace game

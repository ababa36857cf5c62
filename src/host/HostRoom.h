#pragma once

namespace game {

// Brings the host into the house: it answers what the stored state below asks of the phone and of the remote
// configuration, passes its reports on, and makes its components known to the templates. Without it the
// player's profile lives on its quiet defaults.
class HostRoom {
 public:
  static void Open();
};

}  // namespace game

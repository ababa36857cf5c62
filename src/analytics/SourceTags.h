#pragma once

namespace game {

class PhoneFacts;

// Tells the remote configuration by which advertisement the player came, so that it can treat such players
// alike. Once in the life of an installation.
class SourceTags {
 public:
  static void Tell(const PhoneFacts& phone);
};

}  // namespace game

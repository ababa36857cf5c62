#pragma once
#include <string>
#include <string_view>

#include "analytics/PhoneFacts.h"
#include "analytics/PlayerFigures.h"
#include "base/DateTime.h"
#include "base/Json.h"

namespace game {

// Something that the player did or saw, with all that was true at that moment. It is written later, on
// another thread.
struct EventRecord {
  static EventRecord Now(const PhoneFacts& phone, int number, std::string_view name,
                         const engine::Json& values);
  engine::Json Write() const;

  PhoneFacts phone;
  PlayerFigures player;
  engine::DateTime time;  // on the player's clock
  int secondsAhead = 0;   // of universal time
  std::string screen;     // "Phone" or "Pad"
  int number = 0;         // since the game was opened, from 0
  std::string name;
  engine::Json values;  // null when it has none
};

// What an ad network has told, completed. Throws when `ad` isn't an object. `adChance` names the occasion on
// which the ad could come.
engine::Json WriteAdRecord(const PhoneFacts& phone, std::string_view ad, std::string_view adChance);
// The same when the player comes back from a banner: the ad's own time says when he left.
engine::Json WriteBannerReturn(const PhoneFacts& phone, std::string_view ad, std::string_view adChance);
// The phone itself.
engine::Json WriteBaseRecord(const PhoneFacts& phone);

}  // namespace game

#pragma once
#include <string>

namespace game {

// How long something still lasts, in the player's language and as short as on a card: "29d 23h", in the last
// day "05:12:09".
std::string TimeLeft(int seconds);
std::string HoursLeft(int seconds);  // "12h 05min", in the last hour "59min"; above a day like TimeLeft

}  // namespace game

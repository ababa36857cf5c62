#pragma once
#include <string_view>

namespace game {

// What our servers hear of an offer that costs a video. `entrance` is where it is made: "dc_second_chance".
class VideoOffer {
 public:
  static void Shown(std::string_view entrance);
  // For one that counts by itself how often the player has said no.
  static void Shown(std::string_view entrance, int refusals);
  // The player takes it. False when no video is ready: then there is nothing to be had.
  static bool Accept(std::string_view entrance);
};

}  // namespace game

/*
 * Reads the vibration settings from a topic and falls back to built-in pulses when that read
 * fails.
 */
#include "host/Vibrations.h"

namespace game {

Vibrations Vibrations::Read(const Topic& topic) {
  Vibrations vibrations;
  if (topic.Read("configs", vibrations)) return vibrations;
  // pulse(25) waits 0 ms, vibrates for 25 ms, then adds a pause and a pulse of no length.
  auto pulse = [](int64_t length) { return Pattern{.parts = {0, length, 0, 0}}; };
  // state is not named here and keeps its default "off", so AreOn() is false for this fallback.
  return {.experiment = "none_shake",
          .remove = pulse(25),
          .combo = pulse(25),
          .special_gold = pulse(1000),
          .special_blue_select = pulse(300),
          .special_blue_split = pulse(75),
          .bestscore_ingame = pulse(500),
          .bestscore_roundover = pulse(500)};
}

}  // namespace game

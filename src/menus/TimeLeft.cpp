#include "menus/TimeLeft.h"

#include <fmt/format.h>

#include "canvas/Words.h"

namespace game {

namespace {

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;

std::string Say(std::string_view id, int larger, int smaller) {
  return engine::Words::Say(id, {{"0", std::to_string(larger)}, {"1", fmt::format("{:02}", smaller)}});
}

}  // namespace

std::string TimeLeft(int seconds) {
  if (seconds >= day) return Say("left-days", seconds / day, seconds % day / hour);
  return fmt::format("{:02}:{:02}:{:02}", seconds / hour, seconds % hour / minute, seconds % minute);
}

std::string HoursLeft(int seconds) {
  if (seconds >= day) return TimeLeft(seconds);
  if (seconds < hour) return engine::Words::Say("left-minutes", {{"0", std::to_string(seconds / minute)}});
  return Say("left-hours", seconds / hour, seconds % hour / minute);
}

}  // namespace game

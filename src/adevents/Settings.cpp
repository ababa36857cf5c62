/*
 * Writes the library's lines to the game's log from the chosen level up, and puts the present in
 * place of missing times.
 */
#include "adevents/Settings.h"

#include "base/Clock.h"
#include "base/Log.h"

namespace adevents {

void EventLog::Write(LogLevel level, std::string_view name, std::string_view message) const {
  if (_level <= level) engine::Log::Info("{} [AdEventHelper] {}", name, message);
}

int64_t TimeOrNow(int64_t time) { return time > 0 ? time : engine::Clock::UtcMillis(); }

}  // namespace adevents

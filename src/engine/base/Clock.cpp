#include "base/Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "base/DateTime.h"
#include "base/Standstill.h"

namespace engine {

namespace {

int64_t SystemMillis() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

struct Times {
  double game = 0, unscaled = 0, step = 0, unscaledStep = 0, scale = 1;
  double calendar = 0;  // seconds since the start, also those in which the others stood still
  int standstills = 0;
  int64_t frame = 0;
  bool followsSystem = false;
  int64_t utcAtStart = SystemMillis();
};
Times& Now() {
  static Times times;
  return times;
}

}  // namespace

double Clock::Game() { return Now().game; }
double Clock::Unscaled() { return Now().unscaled; }
double Clock::Step() { return Now().step; }
double Clock::UnscaledStep() { return Now().unscaledStep; }
int64_t Clock::Frame() { return Now().frame; }
double Clock::Scale() { return Now().scale; }
void Clock::SetScale(double scale) { Now().scale = scale; }

int64_t Clock::UtcMillis() {
  const Times& now = Now();
  return now.followsSystem ? SystemMillis()
                           : now.utcAtStart + static_cast<int64_t>(now.calendar * 1000 + 1e-6);
}
int64_t Clock::LocalMillis() { return ToLocal(UtcMillis()); }

int64_t Clock::ToLocal(int64_t utcMillis) {
  int64_t millis = ((utcMillis % 1000) + 1000) % 1000;
  time_t seconds = static_cast<time_t>((utcMillis - millis) / 1000);
  tm parts{};
  tzset();  // the player may have travelled since the game began; localtime_r alone wouldn't notice
  localtime_r(&seconds, &parts);
  return (static_cast<int64_t>(seconds) + parts.tm_gmtoff) * 1000 + millis;
}

int64_t Clock::ToUtc(int64_t localMillis) {
  int64_t millis = ((localMillis % 1000) + 1000) % 1000;
  time_t seconds = static_cast<time_t>((localMillis - millis) / 1000);
  tm parts{};
  gmtime_r(&seconds, &parts);
  parts.tm_isdst = -1;
  return static_cast<int64_t>(mktime(&parts)) * 1000 + millis;
}

void Clock::FollowSystem() { Now().followsSystem = true; }

void Clock::SetLocal(int64_t localMillis) {
  Now().followsSystem = false;
  Now().utcAtStart = ToUtc(localMillis) - static_cast<int64_t>(Now().calendar * 1000 + 1e-6);
}

void Clock::SetLocal(DateTime time) { SetLocal((time - DateTime(1970, 1, 1)).Millis()); }

void Clock::Advance(double seconds) {
  Times& now = Now();
  now.calendar += seconds;
  if (now.standstills > 0) seconds = 0;
  now.unscaledStep = seconds;
  now.step = seconds * now.scale;
  now.game += now.step;
  now.unscaled += seconds;
  ++now.frame;
}

void Clock::Reset() { Now() = Times(); }

Standstill::Standstill() { ++Now().standstills; }
Standstill::~Standstill() { Now().standstills = std::max(0, Now().standstills - 1); }
bool Standstill::Holds() { return Now().standstills > 0; }

ClockWait::ClockWait(double (*clock)(), double seconds) : _clock(clock), _until(clock() + seconds) {}
bool ClockWait::IsOver() { return _clock() >= _until - Clock::sameMoment; }

}  // namespace engine

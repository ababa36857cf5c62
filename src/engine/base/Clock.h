#pragma once
#include <cstdint>
#include <functional>

#include "base/Task.h"

namespace engine {

class DateTime;

// All the time there is in the game; nobody asks the system for it behind its back. There are two kinds, and
// a rule takes the one that is fair to the player:
//
//   The frames' time stands still while he is away. It moves what he sees and counts down what he must
//   answer: a chest, a second chance, a mini game. Looking away costs him nothing.
//
//   The calendar goes on, also while the phone sleeps. It tells days, and how long ago something was that is
//   stored: the last ad, the last chest, the journey's end. `DateTime` reads it.
class Clock {
 public:
  // --- the frames' time ---
  static double Game();      // seconds since the start; stands still while the time scale is 0
  static double Unscaled();  // seconds since the start, whatever the time scale
  static double Step();      // how long this frame is, in game time
  static double UnscaledStep();
  static int64_t Frame();
  static double Scale();
  static void SetScale(double scale);

  // --- the calendar ---
  // Milliseconds since 1970, in universal time and as the player's wall clock shows it.
  static int64_t UtcMillis();
  static int64_t LocalMillis();
  static int64_t ToLocal(int64_t utcMillis);
  static int64_t ToUtc(int64_t localMillis);
  // From now on the calendar is the system's, as a player wants it.
  static void FollowSystem();
  // From now on it shows this time and runs with the frames, as it does from the start: whoever moves the
  // frames by hand, a test or a script, decides when it is midnight.
  static void SetLocal(int64_t localMillis);
  static void SetLocal(DateTime time);

  // Sums of frame steps miss a round number by less than this.
  static constexpr double sameMoment = 1e-9;

  // By the frame loop only.
  static void Advance(double seconds);
  static void Reset();
};

// Waits for tasks: co_await Seconds(0.2). Each lasts one frame at least.
class ClockWait : public Wait {
 public:
  ClockWait(double (*clock)(), double seconds);
  bool IsOver() override;

 private:
  double (*_clock)();
  double _until;
};
class ConditionWait : public Wait {
 public:
  explicit ConditionWait(std::function<bool()> isOver) : _isOver(std::move(isOver)) {}
  bool IsOver() override { return _isOver(); }

 private:
  std::function<bool()> _isOver;
};
class FrameWait : public Wait {
 public:
  explicit FrameWait(int frames) : _left(frames) {}
  bool IsOver() override { return --_left <= 0; }

 private:
  int _left;
};

inline ClockWait Seconds(double seconds) { return {&Clock::Game, seconds}; }
inline ClockWait UnscaledSeconds(double seconds) { return {&Clock::Unscaled, seconds}; }
inline FrameWait NextFrame() { return FrameWait(1); }
inline FrameWait Frames(int count) { return FrameWait(count); }
inline ConditionWait Until(std::function<bool()> condition) { return ConditionWait(std::move(condition)); }

}  // namespace engine

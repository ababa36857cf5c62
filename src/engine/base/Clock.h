#pragma once
#include <cstdint>
#include <functional>

#include "base/Task.h"

namespace engine {

class DateTime;

// All the time there is in the game. One source drives every clock, so a test that advances it by hand
// decides what happens when, midnight included; nobody asks the system for the time behind its back.
class Clock {
 public:
  static double Game();      // seconds since the start; stands still while the time scale is 0
  static double Unscaled();  // seconds since the start, whatever the time scale
  static double Step();      // how long this frame is, in game time
  static double UnscaledStep();
  static int64_t Frame();
  static double Scale();
  static void SetScale(double scale);

  // The calendar: milliseconds since 1970, in universal time and as the player's wall clock shows it.
  static int64_t UtcMillis();
  static int64_t LocalMillis();
  static int64_t ToLocal(int64_t utcMillis);
  static int64_t ToUtc(int64_t localMillis);
  // From now on the player's clock shows this time and runs with the frames.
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

/*
 * Each dispatch advances the clock, runs commands until none is left and then fires the timers
 * that are due. In this order a timer that a command sets with timeout 0 still fires in the same
 * dispatch. Below a TimeScale of 0 the clock takes fixed steps and Dispatch doesn't wait for a
 * frame.
 */
#include "messaging/CommandQueue.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

#include "base/Clock.h"
#include "base/Failure.h"

namespace OVF {

using engine::Clock;

engine::Task<> CommandQueue::Dispatch() {
  UpdateClock();
  if (TimeScale >= 0) co_await engine::NextFrame();
  RunCommands();
  FireTimers();
}

void CommandQueue::DispatchNow() {
  UpdateClock();
  RunCommands();
  FireTimers();
}

// Two loops may share the queue; its clock advances once a frame all the same.
void CommandQueue::UpdateClock() {
  if (TimeScale >= 0) {
    if (_frameCount == Clock::Frame()) return;
    _frameCount = Clock::Frame();
    _deltaTime = Clock::Step() * TimeScale;
  } else {
    ++_frameCount;
    _deltaTime = FrameInterval;
  }
  _currentTime += _deltaTime;
}

void CommandQueue::RunCommands() {
  // What a handler adds joins the end and runs before this loop is over.
  while (auto command = NextCommand()) {
    command->Run();
    CommandRunner::Recycle(std::move(command));
  }
}

std::unique_ptr<CommandRunner> CommandQueue::NextCommand() {
  if (_commands.empty()) return nullptr;
  auto command = std::move(_commands.front());
  _commands.pop_front();
  return command;
}

// The youngest first. Timers that are set or deleted meanwhile don't disturb the others; new ones have their
// turn with the next dispatch.
void CommandQueue::FireTimers() {
  double now = _currentTime + Clock::sameMoment;
  // Numbers rise along the list, so a falling bound visits each timer once. With 3, 4 and 5 due, 5
  // goes first; a timer 6 that it sets isn't below 5 and waits.
  for (uint64_t before = _lastTimer + 1;;) {
    auto isNext = [&](const Timer& timer) { return timer.number < before && timer.due <= now; };
    auto next = std::ranges::find_if(std::views::reverse(_timers), isNext);
    if (next == _timers.rend()) return;
    before = next->number;
    auto action = std::move(next->action);
    // Taken out before it runs, so the action can set itself again or clear the list. The reverse
    // iterator has to move on by one for base() to point at the found timer.
    _timers.erase(std::next(next).base());
    engine::Guarded(action);
  }
}

void CommandQueue::AddTimer(engine::Action<> action, double timeout) {
  _timers.push_back({_currentTime + timeout, std::move(action), ++_lastTimer});
}

void CommandQueue::DeleteTimer(const engine::Action<>& action) {
  auto found = std::ranges::find(_timers, action, &Timer::action);
  if (found != _timers.end()) _timers.erase(found);
}

void CommandQueue::Clear() {
  _commands.clear();
  ClearTimers();
  _frameCount = 0;
  _currentTime = 0;
}

void CommandQueue::Reset() {
  _channels.Clear();
  Clear();
}

engine::Task<> CommandQueue::WaitForSeconds(double seconds) { co_await engine::UnscaledSeconds(seconds); }

engine::Task<int> CommandQueue::WaitForFrames(int count) {
  if (count < 1) throw std::out_of_range("WaitForFrames needs one frame at least");
  co_await engine::Frames(count);
  co_return count - 1;
}

}  // namespace OVF

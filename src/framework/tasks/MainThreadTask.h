#pragma once
#include <atomic>
#include <string_view>

#include "base/Ref.h"
#include "scene/Object.h"
#include "tasks/TaskList.h"

namespace OVF::Tasks {

// The way onto the main thread. Work is queued from anywhere and run once a frame, or late in the frame when
// everything has moved; a worker may also wait until the main thread has done it.
//
// The framework and the game have one each, which know nothing of each other: Side tells them apart.
template <class Side>
class MainThreadTaskOf {
 public:
  // The first use of this class, whatever it is, must come from the main thread.
  static void Initialize();
  static bool IsMainThread();

  // Returns when the work has run. On the main thread that is at once, and a failure reaches the caller;
  // other threads wait for the next frame, and a failure is only logged.
  static void RunTask(Work work);
  static void AddTask(Work work, bool ignoreIfExists = false);
  static void AddTaskToLateUpdate(Work work, bool ignoreIfExists = false);

  // Runs what is queued now. The frame does it; so does a main thread that waits for a worker.
  static void Drain();

  // A nameless helper in the scene that outlives all scenes; whatever must live as long is attached to it.
  static engine::Object& UtilityObject();

 private:
  class Executor;
  enum class State { New, Ready, Broken };
  static void Reset();
  static inline std::atomic<State> _state = State::New;
  static inline TaskList _tasks, _lateTasks;
  static inline engine::Ref<engine::Object> _utilityObject;
};

struct FrameworkSide {
  static void Warn(std::string_view failure);
};
using MainThreadTask = MainThreadTaskOf<FrameworkSide>;

}  // namespace OVF::Tasks

namespace game {

struct GameSide {
  static void Warn(std::string_view failure);
};
using MainThreadTask = OVF::Tasks::MainThreadTaskOf<GameSide>;

}  // namespace game

extern template class OVF::Tasks::MainThreadTaskOf<OVF::Tasks::FrameworkSide>;
extern template class OVF::Tasks::MainThreadTaskOf<game::GameSide>;

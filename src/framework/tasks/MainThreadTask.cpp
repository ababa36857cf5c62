/*
 * Carries work from other threads to the main one through two lists: a component drains the first
 * in each frame, a late callback of the world the second. Queueing, running and asking for the
 * helper object all go through Initialize, which settles on first use whether the class is usable
 * and builds the helper once.
 */
#include "tasks/MainThreadTask.h"

#include <stdexcept>

#include "app/DebugLog.h"
#include "app/Resets.h"
#include "base/MainThread.h"
#include "scene/World.h"

namespace OVF::Tasks {

void FrameworkSide::Warn(std::string_view failure) { engine::Log::Warning("{}", failure); }

template <class Side>
class MainThreadTaskOf<Side>::Executor : public engine::Component {
 public:
  void EachFrame(double) override { Drain(); }
};

template <class Side>
void MainThreadTaskOf<Side>::Initialize() {
  bool onMainThread = engine::MainThread::IsCurrent();
  State state = State::New;
  // Only the call that finds New decides. From another thread the state becomes Broken, and then
  // every later call throws, on the main thread too, until Reset.
  if (_state.compare_exchange_strong(state, onMainThread ? State::Ready : State::Broken))
    game::Resets::Add(&Reset);
  if (_state == State::Broken) throw std::logic_error("Initialize the class on the main thread, please!");
  // Reset leaves the helper object in place, so an Initialize after it adds no second Executor and
  // no second late callback.
  if (!onMainThread || _utilityObject) return;

  _utilityObject = engine::Object::Make("OVFUtilityGameObject");
  _utilityObject->KeepAcrossScenes();
  _utilityObject->template Add<Executor>();
  engine::World::Attend(engine::World::Moment::Late, [](double) { _lateTasks.Drain(&Side::Warn); });
}

template <class Side>
bool MainThreadTaskOf<Side>::IsMainThread() {
  Initialize();
  return engine::MainThread::IsCurrent();
}

template <class Side>
void MainThreadTaskOf<Side>::RunTask(Work work) {
  if (IsMainThread()) return work();
  ActionRunner runner = ActionRunner::Awaited(std::move(work));
  // The list gets a copy that shares the flag with this runner, so Wait returns once that copy has
  // run or Reset has dropped it.
  _tasks.Add(runner, false);
  runner.Wait();
}

template <class Side>
void MainThreadTaskOf<Side>::AddTask(Work work, bool ignoreIfExists) {
  Initialize();
  _tasks.Add(ActionRunner(std::move(work)), ignoreIfExists);
}

template <class Side>
void MainThreadTaskOf<Side>::AddTaskToLateUpdate(Work work, bool ignoreIfExists) {
  Initialize();
  _lateTasks.Add(ActionRunner(std::move(work)), ignoreIfExists);
}

template <class Side>
void MainThreadTaskOf<Side>::Drain() {
  _tasks.Drain(&Side::Warn);
}

template <class Side>
engine::Object& MainThreadTaskOf<Side>::UtilityObject() {
  Initialize();
  return *_utilityObject;
}

template <class Side>
void MainThreadTaskOf<Side>::Reset() {
  _tasks.Clear();
  _lateTasks.Clear();
  _state = State::New;
}

}  // namespace OVF::Tasks

void game::GameSide::Warn(std::string_view failure) { DebugLog::Warning("{}", failure); }

template class OVF::Tasks::MainThreadTaskOf<OVF::Tasks::FrameworkSide>;
template class OVF::Tasks::MainThreadTaskOf<game::GameSide>;

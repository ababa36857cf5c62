#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "base/Task.h"
#include "messaging/Messenger.h"

namespace OVF {

class FSM;
class FSMState;

// The way out of a state, taken when its check says so.
class FSMTransition {
 public:
  FSMTransition() = default;
  FSMTransition(const FSMTransition&) = delete;
  virtual ~FSMTransition() = default;

  virtual void Prepare() {}    // its state has been entered
  virtual void Unprepare() {}  // its state is being left
  virtual bool Check() = 0;    // once a frame

  FSMState* state = nullptr;
  std::string target;  // the state it leads to; none ends the machine
};

class FSMState {
 public:
  explicit FSMState(std::string name) : _name(std::move(name)) {}
  FSMState(const FSMState&) = delete;
  virtual ~FSMState() = default;

  const std::string& Name() const { return _name; }
  FSMState& AddTransition(std::unique_ptr<FSMTransition> transition, std::string_view target = "");
  void Prepare();
  void Unprepare();

  virtual FSMTransition* CheckTransitions();  // the first one that may be taken
  virtual engine::Task<> OnEnter();
  virtual void OnExit() {}

  FSM* fsm = nullptr;

 private:
  std::string _name;
  std::vector<std::unique_ptr<FSMTransition>> _transitions;
};

// Something that is always in one of several states, such as a lesson with its steps:
//
//   FSM lesson(messenger);
//   auto look = std::make_shared<FSMState>("look");
//   look->AddTransition(std::make_unique<FSMDelay>(2), "slide");
//   lesson.AddState(look).AddState(slide).Start("look");
//
// It tells its messenger how it goes on, each time with itself (an FSM*). Whoever hears of its finish may
// destroy it.
class FSM {
 public:
  static constexpr std::string_view FSM_START = "fsm.start", FSM_ENTERSTATE = "fsm.state.enter",
                                    FSM_EXITSTATE = "fsm.state.exit", FSM_FINISH = "fsm.finish";

  explicit FSM(Messenger& messenger) : _messenger(messenger) {}
  FSM(const FSM&) = delete;
  virtual ~FSM() = default;

  FSM& AddState(std::shared_ptr<FSMState> state);  // throws when there is one of that name
  // Without a name it begins with the current state. It does nothing when it is in that state already.
  void Start(std::string_view first = "");
  void Reset();  // leaves its state; its loop ends with the next frame
  void Clear();  // and forgets all states

  const std::string& CurrentState() const { return _currentState; }  // none when it has stopped
  // Leads a running machine there; one at rest only remembers where to begin.
  void SetCurrentState(std::string_view name);
  FSMState* Current() const;
  bool Stopped() const { return _currentState.empty(); }
  bool IsRunning() const { return !_loop.IsEmpty(); }

  // Brings the states that weren't added, and says when one that is left can be forgotten.
  std::function<engine::Task<std::shared_ptr<FSMState>>(FSM&, std::string name)> loadState;
  std::function<bool(FSM&, const std::string& name)> unloadState;

 protected:
  virtual engine::Task<std::shared_ptr<FSMState>> LoadState(std::string name);
  virtual void UnloadState(const std::string& name);

 private:
  void Begin(std::string first);
  engine::Task<> BeginAfterLoop(std::string first);
  engine::Task<> Loop();
  engine::Task<> EnterState();
  void ExitState();
  void Tell(std::string_view channel);

  engine::Ref<Messenger> _messenger;
  std::string _currentState;
  std::map<std::string, std::shared_ptr<FSMState>, std::less<>> _states;
  std::shared_ptr<FSMState> _entered;  // its transitions are prepared
  engine::Tasks _loop, _beginning;
};

}  // namespace OVF

#pragma once
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "base/Event.h"
#include "base/Task.h"

namespace game::Utility {

enum class CommandStatus { Unknow, Pending, Running, Success, Failed, Canceled };

class ICommand {
 public:
  virtual ~ICommand() = default;
  virtual engine::Task<> Execute() = 0;
  virtual void Cancel() = 0;
  virtual CommandStatus Status() const = 0;
};

// Lets commands wait for each other: so many run at once, the others follow in the order in which they came.
// (The commands that the screen sends to the round have a queue of their own, OVF::CommandQueue.)
class CommandQueue {
 public:
  // Told when a command's work throws. The command itself is then never over.
  using Unobserved = std::function<void(const std::exception&)>;
  explicit CommandQueue(int jobs = 1, Unobserved onUnobservedException = {})
      : _jobs(jobs), _onUnobservedException(std::move(onUnobservedException)) {}

  void Add(std::shared_ptr<ICommand> command);
  void Execute();  // starts those for whom there is room
  void Clear();    // forgets all, and cancels none
  void CancelAll();

 private:
  engine::Task<> Run(std::shared_ptr<ICommand> command);
  int _jobs;
  Unobserved _onUnobservedException;
  std::deque<std::shared_ptr<ICommand>> _commands;
  std::vector<std::shared_ptr<ICommand>> _running;
  int _starting = 0;  // how often Execute is on the call stack
  engine::Tasks _tasks;
};

// The queues that everybody shares, one for each layer.
class CommandQueueMgr {
 public:
  static constexpr int Normal = 0;
  // How many commands of a layer run at once; otherwise it is one. Throws when that is settled already, at
  // the latest by the layer's first command.
  static void AddLayer(int layer, int jobs);
  static int JobsOf(int layer);  // settles it, too
  static CommandQueue& GetQueue(int layer);

  // What no queue of its own hears of; without a listener it goes to the log.
  static engine::Event<const std::exception&>& UnobservedException();
  static void PublishUnobservedException(const std::exception& exception);
};

}  // namespace game::Utility

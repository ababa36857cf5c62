#pragma once
#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <future>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace engine {

// Does jobs beside the game, one after the other in the order in which they came: writes a file, unpacks a
// download. Its thread begins with the first job and sleeps when there is nothing to do.
//
// Threads are started here and nowhere else. Some devices have none, and a test may want to know exactly what
// happens when: without threads a worker does one job after each frame, on the main thread.
class Worker {
 public:
  using Job = std::function<void()>;

  explicit Worker(std::string name = "");
  ~Worker();  // what was to be done by now is still done
  Worker(const Worker&) = delete;

  void Do(Job job);                                       // one that fails costs a line in the log
  void DoLater(std::chrono::milliseconds wait, Job job);  // never, when the worker is gone by then
  void Forget();                                          // the jobs that haven't begun
  // Waits until nothing is left but what is for later. `meanwhile` is called again and again until then.
  void Finish(const std::function<void()>& meanwhile = {});

  static void UseThreads(bool use) { _useThreads = use; }  // for all who begin from now on
  static bool HasThreads() { return _useThreads; }
  static void AfterFrame();  // the world calls it

 private:
  using Time = std::chrono::steady_clock::time_point;
  void Live();
  bool DoNext(std::unique_lock<std::mutex>& guard);
  bool HasJob() const { return !_jobs.empty() && _jobs.begin()->first <= std::chrono::steady_clock::now(); }

  static inline std::atomic<bool> _useThreads = true;
  const std::string _name;
  const bool _hasThread = HasThreads();
  std::mutex _lock;
  std::condition_variable _changed;
  std::multimap<Time, Job> _jobs;  // by the time from which on they may be done
  bool _isWorking = false, _isLeaving = false;
  std::thread _thread;
};

// Begins a piece of work whose result is needed soon. Without threads it is done when somebody asks for it.
template <class Work>
auto Ahead(Work work) {
  return std::async(Worker::HasThreads() ? std::launch::async : std::launch::deferred, std::move(work));
}

// Calls work(0) to work(count - 1), as many at once as the machine has cores, and waits for all. `work` must
// not throw.
void ForEachAtOnce(size_t count, const auto& work) {
  std::atomic<size_t> next = 0;
  auto help = [&] {
    for (size_t mine; (mine = next++) < count;) work(mine);
  };
  std::vector<std::jthread> helpers;
  size_t cores = Worker::HasThreads() ? std::max(1u, std::thread::hardware_concurrency()) : 1;
  for (size_t i = 1; i < std::min(cores, count); ++i) helpers.emplace_back(help);
  help();
}

}  // namespace engine

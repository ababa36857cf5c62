#pragma once
#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace tools {

// Calls work(0) to work(count - 1), as many at once as the machine has cores. `work` must not throw.
void ForEachAtOnce(size_t count, const auto& work) {
  std::atomic<size_t> next = 0;
  std::vector<std::jthread> workers;
  size_t cores = std::max(1u, std::thread::hardware_concurrency());
  for (size_t i = 0; i < std::min(cores, count); ++i) {
    workers.emplace_back([&] {
      for (size_t mine; (mine = next++) < count;) work(mine);
    });
  }
}

}  // namespace tools

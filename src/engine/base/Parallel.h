#pragma once
#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace engine {

// Calls work(0) to work(count - 1), as many at once as the machine has cores, and waits for all. `work` must
// not throw.
void ForEachAtOnce(size_t count, const auto& work) {
  std::atomic<size_t> next = 0;
  auto help = [&] {
    for (size_t mine; (mine = next++) < count;) work(mine);
  };
  std::vector<std::jthread> helpers;
  size_t cores = std::max(1u, std::thread::hardware_concurrency());
  for (size_t i = 1; i < std::min(cores, count); ++i) helpers.emplace_back(help);
  help();
}

}  // namespace engine

#include "app/Resets.h"

#include <mutex>
#include <ranges>
#include <vector>

#include "scene/World.h"

namespace game {

namespace {
std::mutex lock;
std::vector<void (*)()>& All() {
  static std::vector<void (*)()> all;
  return all;
}
}  // namespace

void Resets::Add(void (*reset)()) {
  std::lock_guard guard(lock);
  std::erase(All(), reset);
  All().push_back(reset);
}

void Resets::Run() {
  engine::World::Reset();
  std::vector<void (*)()> all;
  {
    std::lock_guard guard(lock);
    all = All();
  }
  for (auto reset : std::views::reverse(all)) reset();
}

}  // namespace game

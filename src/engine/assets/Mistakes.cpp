#include "assets/Mistakes.h"

#include <mutex>
#include <set>

namespace engine {

namespace {
std::mutex lock;
std::set<std::string> told;
}  // namespace

bool Mistakes::IsNew(const std::string& line) {
  std::lock_guard guard(lock);
  return told.insert(line).second;
}

void Mistakes::Reset() {
  std::lock_guard guard(lock);
  told.clear();
}

}  // namespace engine

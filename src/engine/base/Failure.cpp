#include "base/Failure.h"

#include <mutex>
#include <set>

#include "base/Log.h"

namespace engine {

namespace {
constexpr size_t most = 200;  // whose words are new each time would fill the memory
std::mutex lock;
std::set<std::string> told;
}  // namespace

void TellFailure(const std::string& what, const std::string& where) {
  std::string line = where.empty() ? what : what + "\nin " + where;
  {
    std::lock_guard guard(lock);
    if (told.size() >= most || !told.insert(line).second) return;
  }
  Log::Exception("{}", line);
}

void ForgetFailures() {
  std::lock_guard guard(lock);
  told.clear();
}

}  // namespace engine

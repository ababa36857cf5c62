#pragma once
#include <exception>
#include <string>

namespace engine {

// Inside a catch block: what the failure says.
inline std::string FailureText() {
  try {
    throw;
  } catch (const std::exception& failure) {
    return failure.what();
  } catch (...) {
    return "unknown failure";
  }
}

// Something failed that nobody expected. The log tells it as an exception, which is reported from players'
// phones too, with the place in the game on a line of its own. What fails again with every frame is told
// once.
void TellFailure(const std::string& what, const std::string& where = "");
void ForgetFailures();  // another game in this process tells its own

inline std::string Nowhere() { return ""; }

// For whoever calls many others, one after the other: a failure costs the one who failed a line in the log,
// and the next has its turn. False when it failed. `where` is asked only then.
template <class Call, class Where = std::string (*)()>
bool Guarded(Call&& call, Where where = &Nowhere) {
  try {
    call();
    return true;
  } catch (...) {
    TellFailure(FailureText(), where());
    return false;
  }
}

}  // namespace engine

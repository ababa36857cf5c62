#pragma once
#include <exception>
#include <string>

#include "base/Log.h"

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

// For whoever calls many others, one after the other: a failure costs the one who failed a line in the log,
// and the next has its turn. False when it failed.
template <class Call>
bool Guarded(Call&& call) {
  try {
    call();
    return true;
  } catch (...) {
    Log::Error("{}", FailureText());
    return false;
  }
}

}  // namespace engine

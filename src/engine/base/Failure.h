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

}  // namespace engine

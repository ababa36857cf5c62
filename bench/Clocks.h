#pragma once
#include <ctime>

namespace bench {

// Milliseconds by one of the system's clocks: on the wall (CLOCK_MONOTONIC), what all threads have worked
// (CLOCK_PROCESS_CPUTIME_ID), or this one alone, however busy the machine is (CLOCK_THREAD_CPUTIME_ID).
inline double Now(clockid_t clock) {
  timespec now{};
  clock_gettime(clock, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

}  // namespace bench

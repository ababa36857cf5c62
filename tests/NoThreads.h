#pragma once
#include "base/Worker.h"

// While it lives, new workers do one job after each frame, so a test knows exactly what happens when.
struct NoThreads {
  NoThreads() { engine::Worker::UseThreads(false); }
  ~NoThreads() { engine::Worker::UseThreads(true); }
};

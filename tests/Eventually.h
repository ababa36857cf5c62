#pragma once
#include <chrono>
#include <thread>

#include "scene/World.h"

// Frames go by until something happens that takes real time: on a worker, a disk or a server. False when it
// hasn't after a few seconds.
template <class Condition>
bool Eventually(Condition condition, double frame = 0.01) {
  auto last = std::chrono::steady_clock::now() + std::chrono::seconds(8);
  while (!condition() && std::chrono::steady_clock::now() < last) {
    engine::World::Frame(frame);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return condition();
}

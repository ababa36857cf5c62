/*
 * Keeps the game thread's id in one atomic, so any thread may ask while Record replaces it.
 */
#include "base/MainThread.h"

#include <atomic>
#include <thread>

namespace engine {

namespace {
std::atomic<std::thread::id> mainThread = std::this_thread::get_id();
}

void MainThread::Record() { mainThread = std::this_thread::get_id(); }
bool MainThread::IsCurrent() { return mainThread == std::this_thread::get_id(); }

}  // namespace engine

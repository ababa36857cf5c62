/*
 * Runs a loop on a thread of its own. Start makes a fresh loop and launches Run, which works it
 * until Exit raises a flag, wakes the loop and joins the thread.
 */
#include "tasks/threads/OVFLoopThread.h"

#include <pthread.h>

#include "tasks/threads/TaskThread.h"

namespace OVF::Lib {

void OVFLoopThread::Start(const std::string& threadName) {
  // The old thread must be joined before the flags and the loop are replaced, since Run reads them
  // through this object.
  Exit();
  _needExit = _hasEnded = false;
  _loop = std::make_shared<OVFLoop>();
  _handler = std::make_unique<OVFHandler>(_loop);
  _thread = std::thread(&OVFLoopThread::Run, this, threadName);
}

void OVFLoopThread::Run(const std::string& threadName) {
  constexpr size_t longestName = 15;  // the system takes no more
  if (!threadName.empty()) pthread_setname_np(pthread_self(), threadName.substr(0, longestName).c_str());
  while (!_needExit) {
    _loop->Prepare();
    while (!_needExit && _loop->Execute()) {
    }
  }
  _hasEnded = true;
}

void OVFLoopThread::Exit() {
  if (!_thread.joinable()) return;
  _needExit = true;
  _loop->Wake();
  Tasks::Join(_thread, [this] { return _hasEnded.load(); });
}

}  // namespace OVF::Lib

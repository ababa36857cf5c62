#include <algorithm>

#include "app/Lasting.h"
#include "base/Clock.h"
#include "network/http/DataTransfer.h"
#include "network/http/HttpConfiguration.h"
#include "scene/World.h"

namespace OVNetwork {

JobQueue& JobQueue::GetInstance() {
  // Once a second somebody may have been silent for too long.
  engine::World::Attend(engine::World::Moment::Begin, [](double) {
    static int64_t looked = 0;
    if (int64_t now = Now(); std::exchange(looked, now) != now) game::Lasting<JobQueue>().SendNext();
  });
  return game::Lasting<JobQueue>();
}

int64_t JobQueue::Now() { return engine::Clock::UtcMillis() / 1000; }

bool JobQueue::TryRunning(const std::shared_ptr<DataTransfer>& transfer) {
  bool hasToWait = Limit(*transfer, Now());
  (hasToWait ? _candidates : _running).push_back(transfer);
  return !hasToWait;
}

bool JobQueue::Limit(const DataTransfer& transfer, int64_t now) const {
  return std::ranges::any_of(_running, [&](auto& other) {
    return other->Topic() == transfer.Topic() &&
           now - other->LastActionSeconds() < NetworkGlobalConfig::Get().JobTimeOut;
  });
}

void JobQueue::Finish(const DataTransfer& transfer) {
  std::erase_if(_running, [&](auto& other) { return other.get() == &transfer; });
  SendNext();
  ClearTimeout(Now());
}

void JobQueue::SendNext() {
  for (auto& candidate : Transfers(_candidates)) {
    bool isWaiting = std::ranges::find(_candidates, candidate) != _candidates.end();
    if (!isWaiting || Limit(*candidate, Now())) continue;
    std::erase(_candidates, candidate);
    candidate->Send();
  }
}

void JobQueue::ClearTimeout(int64_t now) {
  std::erase_if(_running, [&](auto& transfer) {
    return now >= transfer->LastActionSeconds() + NetworkGlobalConfig::Get().JobTimeOut;
  });
}

}  // namespace OVNetwork

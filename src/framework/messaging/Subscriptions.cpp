/*
 * A subscription ends once, by itself or through DisposeAll, and then leaves its list, which it
 * knows only weakly.
 */
#include "messaging/Subscriptions.h"

namespace OVF {

void Subscription::Dispose() {
  if (_disposed.exchange(true)) return;
  _end();
  if (auto home = _home.lock()) home->Remove(*this);
}

SubscriptionHandle Subscriptions::Add(std::function<void()> end) {
  auto subscription = std::make_shared<Subscription>(weak_from_this(), std::move(end));
  std::lock_guard guard(_lock);
  _running.push_back(subscription);
  return subscription;
}

void Subscriptions::Remove(const Subscription& subscription) {
  std::lock_guard guard(_lock);
  std::erase_if(_running, [&](auto& running) { return running.get() == &subscription; });
}

void Subscriptions::DisposeAll() {
  std::vector<SubscriptionHandle> running;
  {
    std::lock_guard guard(_lock);
    // Emptied under the lock but disposed outside it: each Dispose calls Remove, which takes the
    // same lock and would otherwise change the list during the walk.
    running.swap(_running);
  }
  for (auto& subscription : running) subscription->Dispose();
}

size_t Subscriptions::Count() const {
  std::lock_guard guard(_lock);
  return _running.size();
}

}  // namespace OVF

#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace OVF {

class Subscriptions;

// What a Subscribe gives back. Letting go of it changes nothing; Dispose ends the subscription.
class Subscription {
 public:
  Subscription(std::weak_ptr<Subscriptions> home, std::function<void()> end)
      : _home(std::move(home)), _end(std::move(end)) {}
  void Dispose();  // a second time does nothing

 private:
  std::weak_ptr<Subscriptions> _home;
  std::function<void()> _end;
  std::atomic<bool> _disposed = false;
};
using SubscriptionHandle = std::shared_ptr<Subscription>;

// The running subscriptions of one owner.
class Subscriptions : public std::enable_shared_from_this<Subscriptions> {
 public:
  SubscriptionHandle Add(std::function<void()> end);
  void Remove(const Subscription& subscription);
  void DisposeAll();
  size_t Count() const;

 private:
  mutable std::mutex _lock;
  std::vector<SubscriptionHandle> _running;
};

}  // namespace OVF

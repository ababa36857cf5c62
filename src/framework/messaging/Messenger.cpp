#include "messaging/Messenger.h"

#include "base/Failure.h"
#include "base/Log.h"
#include "tasks/MainThreadTask.h"

namespace OVF {

// The queue that delivers starts with the next frame, so it had better be there before the first message.
Messenger::Messenger() { Tasks::MainThreadTask::Initialize(); }
Messenger::~Messenger() = default;

void Messenger::RemoveSubscription(const SubscriptionHandle& subscription) {
  if (subscription) _subscribers->Remove(*subscription);
}

void Messenger::ResetSubscriber(engine::Object& owner) {
  if (auto subscriber = owner.Get<MessageSubscriber>()) subscriber->ResetSubscription();
}

Subscriptions& Messenger::SubscriptionsOf(engine::Object* owner) {
  return owner ? GetSubscriber(*owner).All() : *_subscribers;
}

void Messenger::Enqueue(std::unique_ptr<CommandRunner> runner) {
  _actionList.push_back(std::move(runner));
  if (_actionList.size() == 1) ScheduleDelivery();
}

void Messenger::ScheduleDelivery() {
  if (_pauseCount <= 0) Tasks::MainThreadTask::AddTask(_deliver);
}

void Messenger::Resume() {
  if (_pauseCount <= 0) return;
  if (--_pauseCount == 0 && !_actionList.empty()) ScheduleDelivery();
}

// The message under way stays in the list until it is delivered: what its listeners post joins the end, and
// this same delivery takes care of it.
void Messenger::Deliver() {
  while (!_actionList.empty() && _pauseCount <= 0) {
    auto runner = std::move(_actionList.front());
    if (!runner) return;  // a listener let the main thread's queue run: the delivery is going on below us
    runner->Run();
    _actionList.pop_front();
    CommandRunner::Recycle(std::move(runner));
  }
}

engine::Task<> Messenger::WaitFor() {
  if (IsProcessing()) co_await engine::Until([this] { return !IsProcessing(); });
}

}  // namespace OVF

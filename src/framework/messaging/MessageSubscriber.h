#pragma once
#include "base/Task.h"
#include "messaging/Subscriptions.h"
#include "scene/Component.h"

namespace OVF {

// Stands on everybody who listens to a bus, and ends the listening when its object goes.
class MessageSubscriber : public engine::Component {
 public:
  Subscriptions& All() { return *_subscriptions; }
  engine::Tasks& Running() { return _running; }  // what its messages started
  void ResetSubscription() { _subscriptions->DisposeAll(); }
  ~MessageSubscriber() override { Destroyed(); }  // for an object that never appeared
  void Destroyed() override;

 private:
  std::shared_ptr<Subscriptions> _subscriptions = std::make_shared<Subscriptions>();
  engine::Tasks _running;
};

}  // namespace OVF

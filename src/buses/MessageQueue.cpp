#include "buses/MessageQueue.h"

#include "messaging/Context.h"

namespace game {

OVF::Messenger& MessageQueue::Bus() {
  OVF::Context& root = OVF::Context::RootContext();
  if (!root.Get<OVF::Messenger>()) root.Set(std::make_shared<OVF::Messenger>());
  return *root.Get<OVF::Messenger>();
}

}  // namespace game

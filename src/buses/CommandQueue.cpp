#include "buses/CommandQueue.h"

#include "messaging/Context.h"

namespace game {

OVF::CommandQueue& CommandQueue::Bus() {
  OVF::Context& root = OVF::Context::RootContext();
  if (!root.Get<OVF::CommandQueue>()) root.Set(std::make_shared<OVF::CommandQueue>());
  return *root.Get<OVF::CommandQueue>();
}

}  // namespace game

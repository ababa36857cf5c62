/*
 * Ends subscriptions before tasks, so that no further message starts another.
 */
#include "messaging/MessageSubscriber.h"

namespace OVF {

void MessageSubscriber::Destroyed() {
  ResetSubscription();
  _running.StopAll();
}

}  // namespace OVF

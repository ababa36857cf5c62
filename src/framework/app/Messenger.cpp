#include "app/Messenger.h"

#include "app/Resets.h"

namespace game {

Utility::Message Messenger::_eventTable;

namespace {
[[maybe_unused]] const bool resettable = (Resets::Add(&Messenger::Reset), true);
}

}  // namespace game

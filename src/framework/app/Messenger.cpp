#include "app/Messenger.h"

#include "app/Resets.h"

namespace game {

std::map<std::string, std::shared_ptr<Messenger::Listeners>, std::less<>> Messenger::_eventTable;

namespace {
[[maybe_unused]] const bool resettable = (Resets::Add(&Messenger::Reset), true);
}

}  // namespace game

#pragma once
#include "app/Singleton.h"
#include "utility/Message.h"

namespace game::Utility {

// The named events of the libraries, for everybody: GlobalMessage::Instance().Invoke("Net.Lost").
class GlobalMessage : public Message, public Singleton<GlobalMessage> {};

}  // namespace game::Utility

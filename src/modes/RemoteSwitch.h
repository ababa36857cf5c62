#pragma once
#include <string>
#include <string_view>

namespace game {

// Remembers how a switch of the phone's settings stands, and reports each time it has changed its mind.
void NoteSwitch(std::string_view key, std::string_view event, const std::string& now);

}  // namespace game

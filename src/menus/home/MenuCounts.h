#pragma once
#include <string_view>

namespace game {

// The remote configuration compares two ways to lay out the menus: both hear what the player does there.
void CountInMenus(std::string_view event);

}  // namespace game

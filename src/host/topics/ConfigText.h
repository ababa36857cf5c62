#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace game {

// Any record of the remote configuration as the game sees it now, defaults included, as JSON:
// ConfigText("IceBlockStrategyConfig"). None when there is no record of that name.
std::optional<std::string> ConfigText(std::string_view record);

}  // namespace game

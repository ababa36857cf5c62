#pragma once

namespace game {

// Whose best a score can beat: today's, this week's, ... or the player's best ever. Screens and reports name
// a period by its member's name.
enum class BestScoreType { None = -1, daily, weekly, monthly, yearly, all_time };

}  // namespace game

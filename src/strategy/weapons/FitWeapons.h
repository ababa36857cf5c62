#pragma once
#include <optional>
#include <string_view>

#include "board/rules/Block.h"

// A weapon makes the next row to fit the lowest one on the board: when it has risen, a block of that row
// drops into it, or one slide makes it drop. So a weapon helps, or it only looks like help.
namespace game {

struct PlayedRound;

enum class EWeaponName {
  base_random,     // no weapon: a plain row
  fit0,            // a long block nearly drops: one column under it is in the way
  fit0_big_block,  // the same, with blocks as long as can be
  fit0_drop,       // fills the gaps, and leaves one
  fit1,            // one block drops and completes the row
  fit1_match,      // all blocks drop and complete the row
  fit1_yield,      // a block drops after a slide into the gap beside it
  fit1_fill        // a block drops after a slide to where it could go now
};

// The weapon of that name, which may also be its number. An unknown name is fit1_yield.
EWeaponName GetEWeaponName(std::string_view name);
std::string_view NameOf(EWeaponName weapon);

// A new row for the lowest one, from left to right. None when the weapon can do nothing with it.
std::optional<Row> MakeRowToFit(const PlayedRound& round, EWeaponName weapon, const Row& bottom);

}  // namespace game

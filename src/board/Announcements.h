#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Vec.h"
#include "board/rules/BoardSimulator.h"

namespace game {

// What a round tells at once (buses/Announce.h). What its screen takes time to show stands in Requests.h.

struct SpecialsCleared {  // all that went with one clear
  static constexpr std::string_view event = "CalculateCollectNum";
  std::vector<Block> blocks;
};
struct SpecialCollected {  // one after the other
  static constexpr std::string_view event = "PlayCollectEffect";
  Block block;
  engine::Vec2 at;  // on the screen
};

// --- the chest with tools ---

struct GoldLeftToChest {  // a gold block was cleared, and the chest opens in its place
  static constexpr std::string_view event = "CHECK_LIMIT_REWRAD_SHOW_BY_GOLD";
  int cell = 0;
};
struct OfferTools {
  static constexpr std::string_view event = "SHOW_LIMIT_REWRAD_DIALOG";
  std::string opened;  // by what, for the reports
};
struct ChestCalls {  // for the player's attention
  static constexpr std::string_view event = "SHOW_LIMIT_REWRAD_BTN_TOAST";
};
struct ToolNoteRead {
  static constexpr std::string_view event = "LIMIT_REWRAD_GUIDE_CALLBACK";
};
struct BlockChosen {  // for the hammer
  static constexpr std::string_view event = "SELECT_BLOCK_FOR_TOOL";
  int cell = 0;
};

// --- for testers ---

struct BoardWeighed {
  static constexpr std::string_view event = "RefreshCurComplexity";
  BoardSimulator::Findings found;
  int complexity = 0;
};
struct BlocksWorthAPush {
  static constexpr std::string_view event = "UpdateBlocksHintInfo";
  BoardSimulator::Findings::Cells hints, lowerStacks;
};
struct WeaponUsed {
  static constexpr std::string_view event = "RefreshUseWeaponCount";
  int thisRound = 0;
};
struct WeaponSolved {  // the player cleared the row as the weapon had meant it
  static constexpr std::string_view event = "RefreshSolveWeaponCount";
  int thisRound = 0;
};
struct WeaponTestBegan {
  static constexpr std::string_view event = "ResetWeaponTest";
};

}  // namespace game

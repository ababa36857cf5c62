#pragma once
#include <string_view>

namespace game {

// Names under which distant parts of the game call each other on the app's event bus, and the words with
// which they name tools and the places from which a round was started.
struct EventNames {
  static constexpr std::string_view SELECT_BLOCK_FOR_TOOL = "SELECT_BLOCK_FOR_TOOL";
  static constexpr std::string_view REFRESH_COLLECTION_DIALOG_UI = "REFRESH_COLLECTION_DIALOG_UI";
  static constexpr std::string_view RefreshHomeMainPageJourneyButton = "RefreshHomeMainPageJourneyButton";

  // For the developers' overlay that shows how rows are made.
  static constexpr std::string_view RefreshHintCount = "RefreshHintCount";
  static constexpr std::string_view RefreshHint2Count = "RefreshHint2Count";
  static constexpr std::string_view RefreshUseWeaponCount = "RefreshUseWeaponCount";
  static constexpr std::string_view RefreshSolveWeaponCount = "RefreshSolveWeaponCount";
  static constexpr std::string_view RefreshBlankBlockRate = "RefreshBlankBlockRate";
  static constexpr std::string_view OneBlockRate = "OneBlockRate";
  static constexpr std::string_view ReduceLineWithoutEliminate = "ReduceLineWithoutEliminate";
  static constexpr std::string_view MaxReduceLines = "MaxReduceLines";
  static constexpr std::string_view RefreshCurComplexity = "RefreshCurComplexity";
  static constexpr std::string_view ResetWeaponTest = "ResetWeaponTest";
  static constexpr std::string_view UpdateBlocksHintInfo = "UpdateBlocksHintInfo";

  static constexpr std::string_view Prop1 = "prop1", Prop2 = "prop2", Prop3 = "prop3", Prop4 = "prop4";
  static constexpr std::string_view FromHomepage = "homepage", FromClassic = "classic", FromEvent = "event",
                                    FromDc = "dc", FromMinigame = "minigame", FromMenu = "menu";
};

}  // namespace game

#pragma once
#include <string_view>

namespace game {

enum class SpecialKind;

// What pages tell each other at once (buses/Announce.h).

// --- the goal of a level goes to its place above the board ---

struct GoalLanded {
  static constexpr std::string_view event = "ShowCollectionTarget";
  SpecialKind kind{};
};
struct GoalsAppear {  // all at once: there is nothing to explain
  static constexpr std::string_view event = "ShowAllCollectionTarget";
};
struct TargetAppears {  // a score or rows
  static constexpr std::string_view event = "ShowTargetGroup";
};

// --- pages that lie over each other ---

struct JourneyMoved {
  static constexpr std::string_view event = "RefreshHomeMainPageJourneyButton";
};
struct JourneyMapClosed {
  static constexpr std::string_view event = "REFRESH_GAME_OVER_DIALOG_BUTTON";
};
struct ThemeChosen {
  static constexpr std::string_view event = "REFRESH_COLLECTION_DIALOG_UI";
};

}  // namespace game

/*
 * Checks how a level counts cleared blocks, hands missing goal items to new rows and rounds
 * adjusted goals. Begin readies the level, then the tests feed it blocks or rows and read back
 * what it still lacks. The board and the waiting rows are shared state, so Begin empties both
 * before the level gets its goal.
 */
#include <tuple>

#include "board/model/CurrentBoard.h"
#include "modes/DailyFixture.h"
#include "modes/level/PlayedLevel.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

struct RichLevel final : PlayedLevel {
  std::unique_ptr<GoalRows> MakeRows() override {
    struct Plenty : GoalRows {
      using GoalRows::GoalRows;
      int LowestStack() const override { return 4; }
      int MostItems() const override { return 9; }
      int ItemChance() const override { return 100; }
      std::optional<int> UsualHelpChance() const override { return {}; }
    };
    return std::make_unique<Plenty>(std::vector<LevelScript>(), GoldRowPlan());
  }
};

struct Played : DailyFixture {
  RichLevel level;
  void Begin(LevelGoal goal) {
    CurrentBoard::Reset();
    WaitingRows::Instance().ClearData();
    level.ForgetAttempt();
    level.PlanRows();
    level.SetGoal(std::move(goal));
    level.BoardRests();
  }
};

Block Gem(SpecialKind kind, int ice = 0) {
  return {.length = 1, .color = BlockColor::Red, .special = kind, .ice = ice};
}

}  // namespace

TEST_F(Played, CollectsWhatIsReallyGone) {
  using enum SpecialKind;
  Begin({.items = {{Collect_2, 3}, {Ice, 1}}});
  std::vector<Block> cleared{Gem(Collect_2), Gem(Collect_2, 2), Gem(Collect_2, 1), Gem(Collect_1),
                             Gem(Ice, 2)};
  level.Collect(cleared);
  // Two of the three Collect_2 blocks count, so 3 falls to 1; one still held by ice does not.
  EXPECT_EQ(level.Missing(), (LevelGoal::Items{{Collect_2, 1}, {Ice, 0}}));
  EXPECT_FALSE(level.IsWon());
  level.BoardRests();
  EXPECT_TRUE(level.LacksOneItem());
  level.Collect(cleared);
  EXPECT_TRUE(level.IsWon()) << "more than needed changes nothing";
}

// A goal that a row has no room for must come with another row, or the level could never be won.
TEST_F(Played, RowsBringExactlyWhatIsMissing) {
  using enum SpecialKind;
  Begin({.items = {{Collect_1, 4}, {Collect_3, 2}}});
  LevelGoal::Items brought;
  for (int row = 0; row < 40; ++row) {
    SpecialKind kind = level.DrawItemForRow();
    if (kind == Plain || row % 3 == 0) continue;  // every third finds no place
    ++brought[kind];
    // Adding the row is the level's one sign that an item found its place, so an item drawn for a
    // skipped row must be drawn again. Of 40 rows 26 are kept, ample for six items.
    WaitingRows::Instance().Add({Gem(kind)});
  }
  EXPECT_EQ(brought, level.Goal().items);
}

TEST_F(Played, GoalsAreAdjustedAwayFromTheirNumber) {
  // Gains round up and cuts round down: 12.5 becomes 13, 7.5 becomes 7. As a float 0.07 lies a
  // hair above its decimal value, so 107 and a trace becomes 108.
  for (auto [count, by, adjusted] :
       {std::tuple(10, 0.25f, 13), {10, -0.25f, 7}, {100, 0.07f, 108}, {5, 0.0f, 5}})
    EXPECT_EQ(LevelGoal::Adjusted(count, by), adjusted) << count << " " << by;
}

}  // namespace game

#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "assets/Files.h"
#include "board/fragments/Fragments.h"
#include "state/records/SpecialKind.h"

using namespace game;

namespace {
void LoadFragments(const std::string& table) {
  auto file = std::filesystem::temp_directory_path() / "fragments-test.json";
  std::ofstream(file) << table;
  engine::Files::Replace("data_fragment_dead", file);
  Fragments::LoadData();
}
}  // namespace

TEST(Fragments, NoneComesTwiceBeforeItsDifficultyHasRunOut) {
  LoadFragments(
      R"({"data_fragment_dead":[{"index":1,"fragment_difficulty":1}, {"index":2,"fragment_difficulty":1},
                    {"index":3,"fragment_difficulty":3}]})");
  FragmentDeck deck;
  EXPECT_FALSE(deck.Draw(2));
  for (int round = 0; round < 3; ++round) {
    std::set<int> drawn{deck.Draw(1)->index, deck.Draw(1)->index};
    EXPECT_EQ(drawn, (std::set{1, 2}));
  }
  LoadFragments("[damaged");
  EXPECT_FALSE(FragmentDeck().Draw(1));
  Fragments::Reset();
  engine::Files::Reset();
}

TEST(Fragments, AMapBecomesRows) {
  FragmentDeadItem item{.fragment_data = "2,0,1,0,0,0;3,4,5,2,0,0;1,5,15,0,2,0"};
  std::vector<Row> rows = item.Rows();
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0], (Row{{2, BlockColor::Blue, 1}, {3, BlockColor::Red, 5, SpecialKind::Bronze}}));
  EXPECT_EQ(rows[1], (Row{{1, BlockColor::Yellow, 7, SpecialKind::Plain, 2}}));
}

#include <gtest/gtest.h>

#include <map>

#include "LevelTrial.h"
#include "board/content/DailyLevels.h"
#include "board/model/ConfigTableLoader.h"
#include "board/rows/LevelMap.h"
#include "host/LocalHost.h"
#include "modes/daily/DailyLibrary.h"

namespace game {

namespace {

struct ShippedLevels : testing::Test {
  LocalHost phone = LocalHost::FromFile("content/host/settings.json");
  void SetUp() override { Host::Use(&phone); }
  void TearDown() override { Host::Use(nullptr); }
};

}  // namespace

TEST_F(ShippedLevels, DailyLevelsKeepToTheRulesAndCanBeWon) {
  auto library = ConfigTableLoader::GetConfigMap<MapDataConfigB>("Application.DailyChallenge.dc_level_lib");
  ASSERT_GE(library.data_level_config.size(), 244u);
  for (size_t place = 0; place < library.data_level_config.size(); ++place) {
    const MapDataItemB& level = library.data_level_config[place];
    SCOPED_TRACE(level.level_id);
    EXPECT_EQ(level.index, static_cast<int>(place));
    LevelDraft draft{{.items = LevelGoal::ReadItems(level.win_condition_data)},
                     LevelMap::Read(level.map_data_above),
                     LevelMap::Read(level.map_data_below)};
    EXPECT_EQ(LevelRules::Complaint(draft.picture), "");
    EXPECT_EQ(LevelRules::ComplaintOfRows(draft.below), "");
    if (place % 10 != 0) continue;  // each tenth is played
    EXPECT_GT(LevelTrial(LevelTrial::Mode::Daily, 2, AutoPlayer::Kind::Careless).Play(draft, 10, 1).Won(), 0);
    Host::Use(&phone);
  }
}

TEST_F(ShippedLevels, NoDailyLevelComesAgainWithinSixtyDays) {
  auto sequence =
      ConfigTableLoader::GetConfigMap<DataChallengeLevelB>("Application.DailyChallenge.dc_level_sequence")
          .data_challenge_level;
  ASSERT_EQ(sequence.size(), 366u);
  DailyLibrary library;
  library.Load();
  std::map<int, int> last;
  for (int day = 0; day < 2 * 366; ++day) {  // over the turn of the year
    int id = library.IdOn(sequence[static_cast<size_t>(day % 366)].level_date);
    EXPECT_GE(library.PlaceOf(id), 0) << id;
    auto [before, isNew] = last.try_emplace(id, day);
    if (!isNew) EXPECT_GE(day - before->second, 60) << id;
    before->second = day;
  }
}

}  // namespace game

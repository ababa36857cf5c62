#pragma once
#include <gtest/gtest.h>

#include "app/Resets.h"
#include "base/Clock.h"
#include "board/headless/AutoPlayer.h"
#include "board/headless/HeadlessGame.h"
#include "board/rows/WaitingRows.h"
#include "device/Preferences.h"
#include "host/LocalHost.h"
#include "modes/ModesRoom.h"
#include "modes/daily/DailyLevel.h"
#include "modes/daily/DailyProgress.h"
#include "state/ManagerLocalData.h"

namespace game {

// A player who has come far enough for the daily challenge, on a summer's morning, with a few small levels.
struct DailyFixture : testing::Test {
  LocalHost phone;

  void SetUp() override {
    HeadlessGame::Install("content", 1);
    phone.Set("topic-8kiwr54pb/dc_switch", R"({"dc_switch": "on"})");
    phone.Set("topic-8kiwr54pb/unlock_condition",
              R"({"unlock_condition": {"main_game_round_count": 0, "main_game_bestscore": 0}})");
    phone.Set("topic-8kiwr54pb/calendar_mode", R"({"play_expired_challenge": "on"})");
    phone.Set("topic-8kiwr54pb/new_user_level_strategy",
              R"({"fixed_level_num": 2, "fixed_level": [501, 502], "fuuu_rhythm_list": []})");
    phone.Set("Application.DailyChallenge.dc_level_lib", R"({"data_level_config": [)" + Level(0, 200000) +
                                                             "," + Level(1, 501) + "," + Level(2, 502) + "," +
                                                             Level(3, 7) + "]}");
    phone.Set("Application.DailyChallenge.dc_level_sequence",
              R"({"data_challenge_level": [{"level_date": 20240624, "level_id": 7},
                  {"level_date": 20240625, "level_id": 7}, {"level_date": 20240626, "level_id": 7}]})");
    ManagerLocalData::SetInt("isNeedGuide", 0);
    ManagerLocalData::SetInt("from_first_unlock", 1);
    Start("2026-06-24 08:00:00");
  }
  void TearDown() override {
    Resets::Run();
    Host::Use(nullptr);
  }

  // One gem lies at hand: whoever pushes the block beside it down fills the row.
  static std::string Level(int place, int id) {
    return R"({"index": )" + std::to_string(place) + R"(, "level_id": )" + std::to_string(id) +
           R"(, "win_condition_data": "101,1", "map_data_above": "4,1,0,101,0,0;3,2,4,0,0,0;2,3,8,0,0,0;1,4,12,0,0,0",
                "map_data_below": ""})";
  }

  // Only what was stored is still there.
  void Start(std::string_view time) {
    Resets::Run();
    Host::Use(&phone);
    engine::Clock::SetLocal(*engine::DateTime::Parse(time));
    ModesRoom::Open();
    Progress().DropOldData();
    Progress().LoadCalendar();
    engine::Tasks().Start(Progress().Load());
  }
  static DailyProgress& Progress() { return DailyProgress::Instance(); }
  static engine::DateTime Day(int day) { return {2026, 6, day}; }
  static int IdOfTaken() {
    Progress().TakeLevel();
    return Progress().CurLevelId();
  }
};

}  // namespace game

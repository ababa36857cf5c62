/*
 * Plays rounds with given scores and checks which bests they set, which best the next round chases
 * and when the banner may show it. RoundScore works on the fixture's RoundStatus and on the stored
 * data, so a test moves the clock or restarts the game and then looks at what is left. A restart
 * needs a new RoundScore, and the round either begins afresh with BeginRound or goes on with
 * GoOnWithRound.
 */
#include "buses/MessageQueue.h"
#include "state/FreshState.h"
#include "state/scores/RoundScore.h"

namespace game {

namespace {

using enum BestScoreType;

struct ScoreTest : FreshState {
  void SetUp() override {
    rules.bestScores = {.isOn = true, .maxGapToTarget = 0.2, .bannerPlace = "all"};
    FreshState::SetUp();
    EndGuide();
    scores.emplace(round);
  }
  // Goes through a whole round. The round is emptied in place, so that scores, which was built on
  // this same object, goes on working with it.
  void PlayRound(int score) {
    scores->BeginRound();
    round = {};
    scores->AddScore(score);
    scores->CountRound();
  }
  std::vector<int> Bests() const {
    std::vector<int> bests;
    for (auto [period, best] : scores->Bests().All()) bests.push_back(best);
    return bests;
  }
  // Saving comes first, so that the restart finds the bests again. EndOldPeriods then sets those
  // to 0 whose day, week, month or year is over at the new time.
  void Reopen(std::string_view time) {
    ManagerLocalData::SaveData();
    Start(time);
    scores.emplace(round);
    scores->EndOldPeriods();
  }

  RoundStatus round;
  std::optional<RoundScore> scores;
};

// The bests stand in the order day, week, month, year, all time. The first round has nothing to
// beat, so its bests of 500 go unreported. The second beats all five and leaves ten lines; its
// growth is (800 - 500) / 500 = 0.6.
TEST_F(ScoreTest, EachPeriodHasItsOwnBest) {
  diary.lines.clear();
  PlayRound(500);
  EXPECT_EQ(Bests(), std::vector<int>(5, 500));
  EXPECT_TRUE(diary.lines.empty());

  PlayRound(800);
  EXPECT_EQ(Bests(), std::vector<int>(5, 800));
  ASSERT_EQ(diary.lines.size(), 10u);
  EXPECT_EQ(diary.lines[0], "beat_daily_best_score=800");
  EXPECT_EQ(diary.lines[9], R"(Beat_Best_Score {"type":"all_time","CurrentBestScore":800,"IntervalRound":0,)"
                            R"("BestScoreGrowth":0.6,"intervalDay":0,"sumRoundCount":0})");

  // Each of these dates ends one more period than the one before: a new day in the same week, a
  // new week in June, a new month, a new year. The best of all time stays.
  Reopen("2026-06-25 08:00:00");  // Thursday
  EXPECT_EQ(Bests(), (std::vector{0, 800, 800, 800, 800}));
  Reopen("2026-06-29 08:00:00");  // Monday
  EXPECT_EQ(Bests(), (std::vector{0, 0, 800, 800, 800}));
  Reopen("2026-07-01 08:00:00");
  EXPECT_EQ(Bests(), (std::vector{0, 0, 0, 800, 800}));
  Reopen("2027-01-01 08:00:00");
  EXPECT_EQ(Bests(), (std::vector{0, 0, 0, 0, 800}));
}

// The 300 beats an empty daily best, since the 800 belongs to the day before. It has to be stored
// with its new date, or EndOldPeriods would take it for an old one after the restart.
TEST_F(ScoreTest, TheFirstBestOfADayIsStillThereAfterARestart) {
  PlayRound(800);
  SetTime("2026-06-25 08:00:00");
  PlayRound(300);
  Reopen("2026-06-25 09:00:00");
  EXPECT_EQ(scores->Bests().Of(daily), 300);
}

// Whoever leaves the game open overnight has the new day's bests to beat, too.
TEST_F(ScoreTest, ANewDayBeginsWithItsFirstRound) {
  PlayRound(800);
  SetTime("2026-06-25 08:00:00");
  scores->BeginRound();
  EXPECT_EQ(Bests(), (std::vector{0, 800, 800, 800, 800}));
}

TEST_F(ScoreTest, ANewRoundChasesWhatTheLastNearlyReached) {
  // Last round 400, so up to 500 is within reach.
  ManagerLocalData::SetStringData(
      "SCORE_INFO", R"([{"CurBestScore":400,"CurBeatDate":"2026-06-24T07:00:00"},)"
                    R"({"CurBestScore":480,"CurBeatDate":"2026-06-24T07:00:00"},)"
                    R"({"CurBestScore":490,"CurBeatDate":"2026-06-24T07:00:00"},)"
                    R"({"CurBestScore":900,"CurBeatDate":"2026-06-24T07:00:00"},{"CurBestScore":900}])");
  // The gap is measured against the best: (490 - 400) / 490 is about 0.18 and within 0.2, while
  // 900 is 0.56 away. 480 is within reach as well, but the highest such best becomes the goal.
  ManagerLocalData::SetInt("LAST_ROUND_SCORE", 400);
  ManagerLocalData::SaveData();
  Start("2026-06-24 08:00:00");
  scores.emplace(round);

  BestGoal goal;
  On<ResetScore>(engine::Object::Make("screen"), [&](const ResetScore& begun) { goal = begun.goal; });
  scores->BeginRound();
  Frame();
  EXPECT_EQ(goal.period, monthly);
  EXPECT_EQ(goal.score, 490);

  // 495 beats the 490 of the month, and the next target is one of the two 900s. A beaten best is
  // handed out once, so asking again at the same score gives false.
  PlayerProfile::SetCurScore(495);
  EXPECT_TRUE(scores->TakeBeatenBest());
  EXPECT_EQ(scores->BeatenPeriod(), monthly);
  EXPECT_EQ(round.bests.target, all_time);  // of two equal ones
  EXPECT_FALSE(scores->TakeBeatenBest());

  // The round goes on after a restart and remembers what it has beaten.
  ManagerLocalData::SaveData();
  Start("2026-06-24 08:00:00");
  // The saved round is loaded before scores is built on it, as GoOnWithRound takes up what that
  // round has already beaten.
  round = RoundStatus::Load();
  scores.emplace(round);
  scores->GoOnWithRound();
  scores->ShowAsItStands();
  EXPECT_EQ(scores->BeatenPeriod(), monthly);
}

// After a round of 300 the daily 300 is the target, as 800 is too far away. The score then jumps
// from 400 to 900 without another TakeBeatenBest, and IsAllTimeBest still has to notice that 800
// is passed.
TEST_F(ScoreTest, TheLastSlideMayBeatTheGreaterBest) {
  PlayRound(800);
  SetTime("2026-06-25 08:00:00");
  PlayRound(300);
  scores->BeginRound();
  PlayerProfile::SetCurScore(400);
  EXPECT_TRUE(scores->TakeBeatenBest());
  EXPECT_FALSE(scores->IsAllTimeBest());
  PlayerProfile::SetCurScore(900);
  EXPECT_TRUE(scores->IsAllTimeBest());
}

// The cases build on each other, so their order matters. The first round after a start is used up
// by the first case, and the first round of the day by the third, which shows that the two are
// remembered apart. Ten past midnight counts as a new day.
TEST_F(ScoreTest, TheBannerComesWhenItsPlaceSaysSo) {
  PlayRound(500);
  struct Case {
    std::string_view place, now;
    bool shown;
  };
  for (auto [place, now, shown] :
       {Case{"coldstart_1st_round", "2026-06-24 08:00:00", true},
        Case{"coldstart_1st_round", "2026-06-24 08:00:00", false},
        Case{"daily_1st_round", "2026-06-24 08:00:00", true},
        Case{"daily_1st_round", "2026-06-24 23:00:00", false},
        Case{"daily_1st_round", "2026-06-25 00:10:00", true}, Case{"all", "2026-06-25 00:10:00", true},
        Case{"", "2026-06-25 00:10:00", false}}) {
    SetTime(now);
    rules.bestScores.bannerPlace = place;
    EXPECT_EQ(scores->TakeGoalToShow().has_value(), shown) << place << " " << now;
  }
}

}  // namespace

}  // namespace game

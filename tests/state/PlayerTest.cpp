#include <algorithm>

#include "state/FreshState.h"
#include "state/ModeOfPlay.h"
#include "state/player/Milestones.h"

namespace game {

namespace {

using PlayerTest = FreshState;

TEST_F(PlayerTest, DaysAreCountedByThePlayersCalendar) {
  EndGuide();
  PlayerProfile::UpdateActiveDay();
  PlayerProfile::AddLoginDayStep(30);
  PlayerProfile::AddLoginDayStep(41);
  EXPECT_EQ(PlayerProfile::ActiveDay(), 1);
  EXPECT_EQ(PlayerProfile::LoginDayNum(), 0);
  EXPECT_EQ(PlayerProfile::LoginDayAverageStep(), 36);
  ManagerLocalData::SaveData();

  Start("2026-06-24 23:59:00");
  PlayerProfile::UpdateActiveDay();
  EXPECT_EQ(PlayerProfile::ActiveDay(), 1);

  Start("2026-06-27 00:01:00");
  EXPECT_FALSE(PlayerProfile::IsLoginToday());
  PlayerProfile::UpdateActiveDay();
  EXPECT_EQ(PlayerProfile::ActiveDay(), 2);
  EXPECT_EQ(PlayerProfile::LoginDayNum(), 3);
  EXPECT_EQ(PlayerProfile::LoginDayAverageStep(), 0);
}

// Whatever he had played before would be forgotten, and his days would count below 0.
TEST_F(PlayerTest, AFirstDayThatLiesAheadMovesToToday) {
  EndGuide();
  PlayerProfile::UpdateActiveDay();
  ManagerLocalData::SaveData();
  int played = 1, since = 0;
  for (const char* corrected : {"2026-06-22 12:00:00", "2026-06-23 12:00:00"}) {
    Start(corrected);
    PlayerProfile::UpdateActiveDay();
    EXPECT_EQ(PlayerProfile::ActiveDay(), ++played) << corrected;
    EXPECT_EQ(PlayerProfile::LoginDayNum(), since++) << corrected;
    ManagerLocalData::SaveData();
  }
}

// Whoever leaves in the middle of the lessons has had his first day all the same.
TEST_F(PlayerTest, TheFirstDayCountsWithoutAFinishedRound) {
  PlayerProfile::UpdateActiveDay();
  ManagerLocalData::SaveData();
  Start("2026-06-24 20:00:00");
  EXPECT_TRUE(PlayerProfile::IsLoginToday());
  PlayerProfile::UpdateActiveDay();
  EXPECT_EQ(PlayerProfile::ActiveDay(), 1);
  ManagerLocalData::SaveData();
  Start("2026-06-25 08:00:00");
  PlayerProfile::UpdateActiveDay();
  EXPECT_EQ(PlayerProfile::LoginDayNum(), 1);
  EXPECT_EQ(PlayerProfile::ActiveDay(), 2);
}

// Whoever leaves the game open in a mini game goes on there the next morning.
TEST_F(PlayerTest, ADayMayBeginInAMiniGame) {
  EndGuide();
  PlayerProfile::UpdateActiveDay();
  struct : ModeOfPlay {
    bool KeepsNumbers() const override { return false; }
  } miniGame;
  ModeOfPlay::Enter(miniGame);
  SetTime("2026-06-25 08:00:00");
  PlayerProfile::UpdateActiveDay();
  PlayerProfile::UpdateActiveDay();
  EXPECT_EQ(PlayerProfile::ActiveDay(), 2);
}

// A day may begin before the game has read everything else.
TEST_F(PlayerTest, AnEarlyDayKnowsWhatWasReported) {
  Milestones::OfLife()->continious_active[0] = 1;
  Milestones::OfLife().StoreAlways();
  ManagerLocalData::SaveData();
  FreshGame::SetUp();
  EXPECT_EQ(Milestones::OfLife()->continious_active[0], 1);
}

TEST_F(PlayerTest, VideosOfTheDayJoinTheOthersOnTheNextOne) {
  EndGuide();
  PlayerProfile::UpdateActiveDay();
  PlayerProfile::AddVideoSeen();
  PlayerProfile::AddVideoSeen();
  PlayerProfile::NoteVideoPrice(4.5);
  PlayerProfile::NoteVideoPrice(2);
  Start("2026-06-24 12:00:00");
  EXPECT_EQ(PlayerProfile::VideosSeen(), 0);
  EXPECT_EQ(PlayerProfile::VideosADay(), 2);
  SetTime("2026-06-25 00:01:00");  // he plays on
  PlayerProfile::UpdateActiveDay();
  EXPECT_EQ(PlayerProfile::VideosSeen(), 2);
  EXPECT_EQ(PlayerProfile::BestPriceOfLastDay(), 4.5f);
  Start("2026-06-26 08:00:00");
  PlayerProfile::UpdateActiveDay();
  EXPECT_EQ(PlayerProfile::VideosSeen(), 2);
  EXPECT_EQ(PlayerProfile::BestPriceOfLastDay(), 0);
}

// What ads earn is summed for the day, and each sum is reported once a day.
TEST_F(PlayerTest, AdRevenueBeginsAnewWithTheDay) {
  auto today = [] { return ManagerLocalData::GetFloatData("PRE_TOTAL_AD_REVENUE", -1); };
  EndGuide();
  PlayerProfile::UpdateActiveDay();
  PlayerProfile::AddAdRevenue(0.5f);
  ManagerLocalData::SaveData();
  Start("2026-06-24 22:00:00");
  PlayerProfile::AddAdRevenue(0.25f);
  EXPECT_EQ(today(), 0.75f);
  ManagerLocalData::SaveData();

  Start("2026-06-25 23:59:00");
  Milestones::OfDay()->top_rev_90 = true;  // yesterday's
  PlayerProfile::AddAdRevenue(0.5f);
  EXPECT_EQ(today(), 0.5f);
  EXPECT_FALSE(Milestones::OfDay()->top_rev_90);
  engine::Clock::Advance(120);  // midnight passes in mid-round
  PlayerProfile::AddAdRevenue(0.125f);
  PlayerProfile::AddAdRevenue(0.125f);
  EXPECT_EQ(today(), 0.25f);

  // The first ad of this day comes after a restart.
  Milestones::OfDay()->top_rev_90 = true;
  Milestones::OfDay().StoreAlways();
  for (const char* time : {"2026-06-27 08:00:00", "2026-06-27 20:00:00"}) {
    ManagerLocalData::SaveData();
    Start(time);
    PlayerProfile::UpdateActiveDay();
  }
  EXPECT_FALSE(Milestones::OfDay()->top_rev_90);
  PlayerProfile::AddAdRevenue(0.5f);
  EXPECT_EQ(today(), 0.5f);
}

TEST_F(PlayerTest, TheGuideIsStoredWhenItEnds) {
  PlayerProfile::AdvanceGuideStep();
  EXPECT_EQ(PlayerProfile::GuideStep(), 1);
  EXPECT_FALSE(ManagerLocalData::HaveData("GUIDE"));
  PlayerProfile::FinishGuideStep();
  EXPECT_TRUE(PlayerProfile::IsInGuide());

  rules.isLastGuideStep = true;
  PlayerProfile::FinishGuideStep();
  ManagerLocalData::SaveData();
  EXPECT_EQ(diary.lines,
            (std::vector<std::string>{R"(App_Open)", R"(Guide_Step {"StepId":1,"GuideVersion":""})",
                                      "tutorial_normalblock_end", R"(GuideEnd {"GuideVersion":""})"}));
  Start("2026-06-24 09:00:00");
  EXPECT_FALSE(PlayerProfile::IsInGuide());
}

TEST_F(PlayerTest, AnAbsentBestDoesntCountAsAStreak) {
  for (int round = 0; round < 3; ++round) {
    PlayerProfile::UpdateBestScoreStreak(true);
  }
  EXPECT_EQ(PlayerProfile::ContinuousBreakBestScoreRound(), 3);
  PlayerProfile::UpdateBestScoreStreak(false);
  EXPECT_EQ(PlayerProfile::ContinuousBreakBestScoreRound(), 0);
  EXPECT_EQ(PlayerProfile::ContinuousUnBreakBestScoreRound(), 1);
}

TEST_F(PlayerTest, TheAverageKnowsTheLastTenRounds) {
  EndGuide();
  for (int score = 100; score <= 1100; score += 100) {
    PlayerProfile::SetCurScore(score);
    PlayerProfile::AddHistoryScore();
  }
  ManagerLocalData::SaveData();
  Start("2026-06-24 09:00:00");
  EXPECT_EQ(PlayerProfile::HistoryScoreCount(), 10);
  EXPECT_EQ(PlayerProfile::HistoryScoreAverage(), 650);
}

TEST_F(PlayerTest, ANewModeOpensEverySecondDay) {
  struct Case {
    std::string_view last;
    bool isNewDay;
  };
  for (auto [last, isNewDay] : {Case{"", true}, Case{"20260624", false}, Case{"20260623", false},
                                Case{"20260622", true}, Case{"yesterday", true}}) {
    ManagerLocalData::SetStringData("LastUnlockGameModeDate", last);
    EXPECT_EQ(PlayerProfile::IsNewUnlockDay(), isNewDay) << last;
  }
}

struct RateTest : FreshState {
  void SetUp() override {
    rules.ratePrompt = {.mostPrompts = 2,
                        .first = {.unit = "round_start", .times = 3, .days = 2},
                        .next = {.unit = "laugh", .times = 1, .days = 1},
                        .roundsWithoutAds = {1}};
    FreshState::SetUp();
    EndGuide();
    PlayerProfile::UpdateActiveDay();
  }
  // Every morning the game asks at a round's start and then the round is played.
  static bool AskAndPlay() {
    bool asked = PlayerProfile::TakeRateTurn(PopupEntrance::round_start);
    PlayerProfile::AddRateDayRound();
    return asked;
  }
  void NextDay(std::string_view time) {
    ManagerLocalData::SaveData();
    Start(time);
    PlayerProfile::UpdateActiveDay();
  }
};

TEST_F(RateTest, TheFirstPromptWaitsForDaysAndRoundsAndGoodMood) {
  for (int round = 0; round < 4; ++round) EXPECT_FALSE(AskAndPlay());
  NextDay("2026-06-26 09:00:00");
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
  EXPECT_FALSE(AskAndPlay());
  EXPECT_FALSE(AskAndPlay());
  EXPECT_FALSE(PlayerProfile::ConsumeRateSkipAdTime());
  EXPECT_FALSE(AskAndPlay());  // two rounds done: the third ends without an ad
  EXPECT_TRUE(PlayerProfile::ConsumeRateSkipAdTime());
  EXPECT_FALSE(PlayerProfile::ConsumeRateSkipAdTime());
  EXPECT_TRUE(AskAndPlay());
}

TEST_F(RateTest, LaterPromptsComeRoundAgainUntilTheLast) {
  PlayerProfile::RecordRateShown();
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
  PlayerProfile::AddRateLaugh();
  EXPECT_TRUE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
  PlayerProfile::RecordRateShown();
  PlayerProfile::AddRateLaugh();
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
}

TEST_F(RateTest, OnceMoreNeedsItsDays) {
  rules.ratePrompt.next.isOnce = true;
  PlayerProfile::RecordRateShown();
  PlayerProfile::AddRateLaugh();
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
  NextDay("2026-06-25 09:00:00");
  PlayerProfile::AddRateLaugh();
  EXPECT_TRUE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
  rules.ratePrompt.next.days = 0;
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
}

TEST_F(RateTest, WhoHasRatedIsLeftAlone) {
  PlayerProfile::RecordRateShown();
  PlayerProfile::MarkRated();
  PlayerProfile::MarkEvaluated();
  PlayerProfile::MarkEvaluated();
  EXPECT_EQ(std::ranges::count(diary.lines, "rate_did"), 1);
  PlayerProfile::AddRateLaugh();
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
}

}  // namespace

}  // namespace game

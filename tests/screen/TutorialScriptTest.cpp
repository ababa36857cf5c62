#include <gtest/gtest.h>

#include "assets/Files.h"
#include "base/Random.h"
#include "board/headless/HeadlessGame.h"
#include "board/model/CurrentBoard.h"
#include "board/rows/RowGeneration.h"
#include "host/FreshHost.h"
#include "screen/guide/scripts/AdventureTutorial.h"
#include "screen/guide/scripts/TutorialScriptFactory.h"
#include "state/PlayerProfile.h"

using namespace game;

namespace {

// A new player's first round, played as the script asks for it.
struct FirstRound : FreshHost {
  static constexpr std::string_view topic = "topic-8gaavye75";

  void Begin(std::string_view version, std::string_view scenes = "[]") {
    NewPlayer();
    RestartWithTopic(topic, fmt::format(R"({{"tutorial_version": {{"tutorial_version": "{}"}},
                                            "guide_strategy": {{"guide_scene_list": {}}}}})",
                                        version, scenes));
    engine::Files::SetFolder("content");
    engine::Random::Shared().Seed(1);
    TutorialScriptFactory::Open();
    HeadlessGame::Start();
  }

  // The slide that is asked for, or any that the board allows.
  static Move NextSlide(const std::vector<int>& slide) {
    if (slide.size() == 2) return {Board::ColumnOf(slide[1]) - Board::ColumnOf(slide[0]), 0, slide[0]};
    return rules::AllSlides(CurrentBoard::GetBoard()).at(0);
  }

  // Each asked slide is possible, ends where the player was shown, and is worth it: a row is full, or will be
  // with the one that rises.
  static void Play(const Lesson& lesson) {
    Move move = NextSlide(lesson.slide);
    if (lesson.slide.size() == 2) {
      Board tried = CurrentBoard::GetBoard();
      int length = tried.GetBlockAt(move.cell) ? tried.GetBlockAt(move.cell)->length : 0;
      ASSERT_TRUE(rules::Slide(tried, move));
      rules::DropBlocks(tried);
      const Block* arrived = tried.GetBlockAt(lesson.slide[1]);
      ASSERT_TRUE(arrived && arrived->length == length);
      EXPECT_EQ(rules::HasFullRow(tried), !lesson.showsReadyRow);
    }
    int score = PlayerProfile::CurScore();
    ASSERT_TRUE(HeadlessGame::Slide(move));
    if (lesson.slide.size() == 2) EXPECT_GT(PlayerProfile::CurScore(), score);
  }
  // How many slides it took.
  static int PlayAll() {
    int step = 0;
    for (; const Lesson* lesson = TutorialScriptFactory::GetScript().GetStepData(step); ++step) {
      SCOPED_TRACE(fmt::format("step {}", step));
      EXPECT_TRUE(PlayerProfile::IsInGuide());
      EXPECT_EQ(PlayerProfile::GuideStep(), step);
      Play(*lesson);
      if (HasFatalFailure()) break;
    }
    return step;
  }
};

constexpr std::string_view cascade = R"({"id": 3, "scene_type": "5lines_secondline_slide_combo2"})";

}  // namespace

TEST_F(FirstRound, EveryScriptCanBePlayedMoveByMove) {
  struct Case {
    std::string version, scenes;
    int slides;
  };
  for (const Case& c :
       {Case{"simple", "[]", 3}, Case{"events", "[]", 3},
        Case{"mix", fmt::format(R"([{{"id": 1}}, {{"id": 2}}, {}, {{"id": 4}}])", cascade), 4},
        Case{"mix", R"([{"id": 4}, {"id": 9}, {"id": 3}, {"id": 1}])", 3}, Case{"mix", "7", 0}}) {
    SCOPED_TRACE(c.version + " " + c.scenes);
    Begin(c.version, c.scenes);
    EXPECT_EQ(PlayAll(), c.slides);
    Frame();
    EXPECT_FALSE(PlayerProfile::IsInGuide());
    EXPECT_FALSE(HeadlessGame::IsRoundOver());
  }
}

TEST_F(FirstRound, BeginsAnewWhenThePlayerRestartsIt) {
  Begin("simple");
  Play(*TutorialScriptFactory::GetScript().GetStepData(0));
  HeadlessGame::StartRound();
  EXPECT_EQ(PlayAll(), 3);
  EXPECT_FALSE(PlayerProfile::IsInGuide());
}

TEST_F(FirstRound, AdventureEndsWhenTheLastBubbleIsClosed) {
  Begin("adventure");
  EXPECT_EQ(PlayAll(), 3);
  EXPECT_FALSE(
      RowGeneration::HasScriptedRows());  // else the last bubbles couldn't show the danger at the top
  auto& script = dynamic_cast<AdventureTutorial&>(TutorialScriptFactory::GetScript());
  for (int closed = 0; closed < 4; ++closed) {
    PlayerProfile::FinishGuideStep();
    EXPECT_TRUE(PlayerProfile::IsInGuide());
    EXPECT_FALSE(script.CurrentPause().text.empty());
    script.EndPause();
  }
  PlayerProfile::FinishGuideStep();
  EXPECT_FALSE(PlayerProfile::IsInGuide());
}

#include "app/Tools.h"
#include "board/model/BoardTables.h"
#include "buses/MessageQueue.h"
#include "menus/FreshMenus.h"
#include "menus/score/BestScoreTitle.h"
#include "menus/score/LevelProgress.h"
#include "services/dialogs/DialogController.h"
#include "state/scores/RoundScore.h"

namespace game {

using namespace engine;
using enum BestScoreType;

namespace {

struct Score : FreshMenus {
  void SetUp() override {
    FreshMenus::SetUp();
    phone.Set("topic-8oxtzugdc/switch", "true");
    Object::Make(Templates::Find("NewScoreGroup"));
  }
  static void Say(auto notice) {
    Tell(notice);
    Pass(0.02);
  }
  static void Reach(int score) {
    PlayerProfile::SetCurScore(score);
    RoundScore::Instance().ShowGain();
    Pass(1);
  }
};

}  // namespace

TEST_F(Score, CountsUpAndTakesTheBestAlongOnceThatIsBeaten) {
  PlayerProfile::RaiseBestScore(1000);
  Say(ResetScore{{weekly, 1000}});
  Say(ShowScore{0, {weekly, 1000}});
  Say(ShowScore{.score = 900, .isCountedUp = true});
  Pass(0.25);
  EXPECT_NEAR(Tools::ParseInt(Reads("textNormal")), 450, 60) << "half way";
  Pass(0.3);
  EXPECT_EQ(Reads("textNormal"), "900");
  EXPECT_EQ(Reads("textBest"), "1,000");
  EXPECT_FALSE(PlayerProfile::IsNewBest());

  Reach(1250);
  EXPECT_EQ(Reads("textNormal"), "1,250");
  EXPECT_EQ(Reads("textBest"), "1,250");
  EXPECT_TRUE(PlayerProfile::IsNewBest());
}

// The round waits for the goal to be seen; however it goes, it hears so exactly once.
TEST_F(Score, TheRoundGoesOnWhenTheGoalHasBeenSeen) {
  BestGoal goal{monthly, 2000};
  Say(ResetScore{goal});
  EXPECT_FALSE(IsSeen("bestScoreTitle"));
  Post(ShowBestScoreGoal{goal});
  Pass(0.5);
  EXPECT_TRUE(commands.empty());
  Pass(2);
  EXPECT_EQ(commands, std::vector<std::string>{"BestScoreBoardEnd"});
  EXPECT_EQ(Reads("textBest"), "2,000");
}
TEST_F(Score, NoBannerLiesOverAnOpenDialog) {
  DialogController::Open("BestScoreDetailsDialog");
  Post(ShowBestScoreGoal{{monthly, 2000}});
  Pass(0.1);
  EXPECT_FALSE(IsSeen("BestScoreTarget(Clone)"));
  EXPECT_EQ(commands, std::vector<std::string>{"BestScoreBoardEnd"});
  EXPECT_EQ(Reads("textBest"), "2,000");
}
TEST_F(Score, TheRoundGoesOnWithoutADamagedBanner) {
  Template("Assets/BestScore/Prefab/BestScoreTarget.prefab", "<object/>");
  Post(ShowBestScoreGoal{{monthly, 2000}});
  Pass(0.1);
  EXPECT_EQ(commands, std::vector<std::string>{"BestScoreBoardEnd"});
}

TEST_F(Score, ABeatenBestIsCelebratedAndTheNextGoalTakesItsPlace) {
  Say(ShowScore{0, {weekly, 1000}});
  Post(ShowBeatenBest{weekly, {monthly, 3000}});
  Pass(0.02);
  EXPECT_TRUE(IsSeen("BestScoreEffect(Clone)"));
  EXPECT_TRUE(commands.empty());
  Pass(3);
  EXPECT_EQ(commands, std::vector<std::string>{"IdleEffectEnd"});
  EXPECT_EQ(Reads("textBest"), "3,000");

  commands.clear();
  Post(ShowBeatenBest{daily, {yearly, 9000}});
  Pass(0.02);
  EXPECT_FALSE(IsSeen("BestScoreEffect(Clone)")) << "every day has a best";
  Pass(0.1);
  EXPECT_EQ(commands, std::vector<std::string>{"IdleEffectEnd"});
}

TEST_F(Score, TheGoalNeverGoesBackToAShorterPeriod) {
  EXPECT_FALSE(IsSeen("bestScoreTitle")) << "a newcomer has no best yet, not even for a moment";
  Say(ShowScore{0, {weekly, 1000}});
  BestScoreTitle& title = *Find("bestScoreTitle").Get<BestScoreTitle>();
  auto words = [&] { return title.textBestTitle->words; };
  title.AppearTitle(BestScoreType::monthly);
  std::string monthly = words();
  title.ChangeTitle(BestScoreType::weekly);
  EXPECT_EQ(words(), monthly);
  title.ChangeTitle(BestScoreType::yearly);
  EXPECT_NE(words(), monthly);
}

TEST_F(Score, TheBarFillsUpBeforeTheNextLevelBegins) {
  BoardTables::Level.data = {
      {.level = 1, .score = 0}, {.level = 2, .score = 200}, {.level = 3, .score = 500}};
  GameGlobals::LevelProgressVersion = "1";
  Say(ResetScore{});
  Reach(150);
  EXPECT_EQ(Reads("textProgress"), "150/200");
  Say(ShowScore{.score = 230, .isCountedUp = true});
  Pass(0.23);
  EXPECT_EQ(Reads("textProgress").substr(3), "/200");
  EXPECT_GT(Reads("textProgress"), "190/200");
  Pass(0.3);
  EXPECT_EQ(Reads("textProgress"), "30/300");

  float full = Find("barProgress").Parent()->Size().x;
  Reach(500);  // beyond it there is nothing to reach
  EXPECT_EQ(Find("barProgress").Size().x, full);
}

TEST_F(Score, TheBoardOfBestsCountsTheRunningRoundAndCountsUpOnceADay) {
  PlayerProfile::SetCurScore(700);
  RoundScore::Instance().CountRound();
  PlayerProfile::SetCurScore(1200);
  for (const char* first : {"0", "1,200"}) {
    DialogController::Open("BestScoreDetailsDialog");
    EXPECT_EQ(Find("weekly/number").Get<Label>()->text, first);
    Pass(1.2);
    EXPECT_EQ(Find("weekly/number").Get<Label>()->text, "1,200");
    Tap("close");
    Pass(0.5);
  }
  SetTime("2026-06-25 08:00:00");
  DialogController::Open("BestScoreDetailsDialog");
  EXPECT_EQ(Find("weekly/number").Get<Label>()->text, "0");
}

// A simpler display, for boards that want it.
TEST_F(Score, ANewBestCanHaveAGroupOfItsOwn) {
  Make(R"(
      <object name="simple">
        <ScoreGroup groupNormal="usual" groupNewBest="proud" bgEff="lights" light1="first" light2="second"
                    eff="sparks" textNormal="points" textNewBest="newBest" textBest="best" level="steps"/>
        <object name="usual"><label name="points" text="0"/></object>
        <object name="proud">
          <object name="lights"><object name="first"/><object name="second"/></object>
          <object name="sparks"/><label name="newBest" text="0"/>
        </object>
        <label name="best" text="0"/>
        <object name="steps"><LevelProgress/></object>
      </object>)");
  PlayerProfile::RaiseBestScore(1000);
  Say(ResetScore{});
  Reach(900);
  EXPECT_EQ(Reads("points") + " of " + Reads("best"), "900 of 1000");
  EXPECT_FALSE(IsSeen("proud"));
  Reach(1250);
  EXPECT_EQ(Reads("newBest") + " of " + Reads("best"), "1250 of 1250");
  EXPECT_FALSE(IsSeen("usual"));
  EXPECT_TRUE(IsSeen("lights"));
  Pass(3);
  EXPECT_FALSE(IsSeen("lights"));
}

}  // namespace game

#include <fstream>

#include "FreshWorld.h"
#include "assets/Files.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "motion/Tween.h"
#include "scene/Kinds.h"
#include "scene/Template.h"

using namespace engine;

namespace {

std::vector<std::string> told;

struct Shell : Component {
  std::string name = "shell";
  float shine = 1;
  Ref<Object> pearl;
  std::vector<Ref<Shell>> others;
  Fields(name, shine, pearl, others)

  void Say(std::string word) { told.push_back(name + " " + word); }
  void Created() override { Say("created"); }
  void Shown() override { Say("shown"); }
  void Started() override { Say("started"); }
  void EachFrame(double) override { Say("frame"); }
  void Hidden() override { Say("hidden"); }
  void Destroyed() override { Say("destroyed"); }
};
using Words = std::vector<std::string>;

struct SceneTest : FreshWorld {
  SceneTest() {
    ComponentKind::Add<Shell>();
    told.clear();
  }
  Words Told() { return std::exchange(told, {}); }
};

}  // namespace

TEST_F(SceneTest, ComponentsLiveInAFixedOrder) {
  Object& beach = Make(R"(<object name="beach"><shell name="a"/><shell name="b" hidden="yes"/></object>)");
  EXPECT_EQ(Told(),
            (Words{"shell created", "shell shown"}));  // the object takes the name; the hidden one waits
  World::Frame(0.01);
  EXPECT_EQ(Told(), (Words{"shell started", "shell frame"}));
  beach.Hide();
  World::Frame(0.01);
  EXPECT_EQ(Told(), Words{"shell hidden"});
  beach.Show();
  beach.Child("b")->Show();
  EXPECT_EQ(Told(), (Words{"shell shown", "shell created", "shell shown"}));
  Ref<Object> kept = beach;
  beach.Destroy();
  EXPECT_FALSE(kept);
  EXPECT_EQ(Told(), (Words{"shell hidden", "shell destroyed", "shell hidden", "shell destroyed"}));
  World::Frame(0.01);
  EXPECT_TRUE(told.empty());
}

TEST_F(SceneTest, ATemplatesFieldsPointIntoItsOwnCopy) {
  Object& beach = Make(R"(
      <object name="beach" at="10 20" size="300 200">
        <Shell shine="0.5" pearl="bag/pearl" others="one, two"/>
        <object name="bag"><object name="pearl"/></object>
        <shell name="one"/>
        <shell name="two"/>
      </object>)");
  Shell& shell = *beach.Get<Shell>();
  EXPECT_EQ(beach.Name(), "beach(Clone)");
  EXPECT_FLOAT_EQ(shell.shine, 0.5f);
  EXPECT_EQ(shell.pearl.Get(), beach.Child("bag/pearl"));
  ASSERT_EQ(shell.others.size(), 2u);
  EXPECT_EQ(&shell.others[1]->Owner(), beach.Child("two"));
}

// Two buttons made from one template each have their own label, and a screen fills in what they bring along.
TEST_F(SceneTest, AUsedTemplateKeepsToItselfAndCanBeFilled) {
  std::string file = testing::TempDir() + "tideline-oyster.xml";
  std::ofstream(file)
      << R"(<shell pearl="pearl"><object name="pearl"/><shell name="lid" shine="1"/></shell>)";
  Files::Replace("Oyster", file);
  Object& beach = Make(R"(
      <object name="beach">
        <use template="Oyster" name="left"/>
        <use template="Oyster" name="right"><in name="lid" shine="0.2"><object name="weed"/></in></use>
      </object>)");
  Files::Reset();
  for (auto side : {"left", "right"})
    EXPECT_EQ(beach.Child(side)->Get<Shell>()->pearl.Get(), beach.Child(side)->Child("pearl"));
  EXPECT_EQ(beach.Child("left/lid")->Get<Shell>()->shine, 1);
  EXPECT_FLOAT_EQ(beach.Child("right/lid")->Get<Shell>()->shine, 0.2f);
  EXPECT_TRUE(beach.Child("right/lid/weed"));
}

TEST_F(SceneTest, AMistakeInATemplateCostsOneLineThatSaysWhere) {
  std::vector<std::string> lines;
  int id = Log::Listen([&](LogKind, std::string_view line) { lines.emplace_back(line); });
  Make("<object>\n<shell shine=\"much\" colour=\"red\"/>\n<seal/>\n</object>");
  EXPECT_THROW(Templates::Parse("<object>\n<shell>\n</object>", "broken.xml"), std::runtime_error);
  Log::Unlisten(id);
  EXPECT_EQ(lines, (Words{"test.xml:2: <shell>: \"much\" does not fit shine",
                          "test.xml:2: <shell>: there is no field colour",
                          "test.xml:3: <seal>: there is no such kind of component"}));
}

TEST_F(SceneTest, SomethingEmptyStandsInForWhatATemplateLacks) {
  Object& beach = Make(R"(<object name="beach"><shell name="a"/></object>)");
  EXPECT_EQ(&beach.Part<Shell>("a"), beach.Child("a")->Get<Shell>());
  std::vector<std::string> lines;
  int id = Log::Listen([&](LogKind, std::string_view line) { lines.emplace_back(line); });
  for (int i = 0; i < 2; ++i) beach.Part("cave/pearl").Hide();
  beach.Part<Shell>().Say("is here");
  Log::Unlisten(id);
  EXPECT_EQ(beach.ChildCount(), 2u);
  EXPECT_EQ(lines, (Words{"beach(Clone): expected cave in its template",
                          "beach(Clone)/cave: expected pearl in its template",
                          "beach(Clone): expected Shell in its template"}));
}

TEST_F(SceneTest, PlacesFollowTheirParent) {
  Object& board = Make(R"(
      <object size="400 200" pivot="0 0" at="100 50" scale="2">
        <object name="middle" size="10 10"/>
        <object name="stretched" anchor="stretch" size="-20 -20"/>
        <object name="corner" anchor="top-right" pivot="1 1" at="-5 -5" size="20 10"/>
      </object>)");
  Object& middle = *board.Child("middle");
  EXPECT_EQ(middle.Position(), (Vec2{200, 100}));
  EXPECT_EQ(middle.ScreenPosition(), (Vec2{500, 250}));
  EXPECT_EQ(board.Child("stretched")->Size(), (Vec2{380, 180}));
  EXPECT_EQ(board.Child("corner")->Rect().min, (Vec2{-20, -10}));
  board.SetSize({200, 100});
  EXPECT_EQ(middle.Position(), (Vec2{100, 50}));
  EXPECT_EQ(board.Child("corner")->Position(), (Vec2{195, 95}));

  middle.place.turn = 90;
  middle.MoveKeepingPlace(nullptr);
  EXPECT_NEAR(middle.ScreenPosition().x, 300, 1e-3);
  EXPECT_NEAR(middle.place.scale.x, 2, 1e-5);
  EXPECT_NEAR(middle.place.turn, 90, 1e-3);
  board.place.scale = {-2, 2};  // mirrored things stay mirrored
  Object& corner = *board.Child("corner");
  Vec2 before = corner.ToScreen() * Vec2{5, 3};
  corner.MoveKeepingPlace(nullptr);
  EXPECT_NEAR((corner.ToScreen() * Vec2{5, 3} - before).Length(), 0, 1e-3);
  middle.SetScreenPosition({7, 8});
  EXPECT_EQ(middle.ScreenPosition(), (Vec2{7, 8}));
}

TEST_F(SceneTest, ARoutineEndsWithItsObject) {
  Shell& shell = Object::Make("shell").Add<Shell>();
  auto knock = [](Shell& shell) -> Task<> {
    for (;;) {
      shell.Say("knocks");
      co_await Seconds(0);
    }
  };
  auto end = [](Shell& shell) -> Task<> {
    co_await Frames(2);
    shell.Owner().Destroy();
    shell.Say("is gone");  // its memory still stands until the frame's end
    co_await NextFrame();
    shell.Say("never");
  };
  told.clear();
  shell.Run(knock(shell));
  shell.Run(end(shell));
  for (int i = 0; i < 4; ++i) World::Frame(0.01);
  EXPECT_EQ(std::ranges::count(told, "shell knocks"), 2);
  EXPECT_EQ(told.back(), "shell is gone");
}

TEST_F(SceneTest, TimePassesEvenlyWhereTheScreensRhythmIsNot) {
  constexpr double frame = World::longestFrame;
  for (auto [measured, passes] :
       {std::pair(0.0160, frame), {0.0174, frame}, {0.0345, 2 * frame}, {0.0100, 0.0100}, {7.0, 0.25}}) {
    double before = Clock::Unscaled();
    World::PassMeasured(measured);
    EXPECT_NEAR(Clock::Unscaled() - before, passes, Clock::sameMoment) << measured;
  }
}

TEST_F(SceneTest, DestroyingEverythingFromAFrameCallbackIsSafe) {
  struct Storm : Component {
    void EachFrame(double) override {
      for (Shell* shell : World::All<Shell>()) shell->Owner().Destroy();
      Object::Make("new").Add<Shell>();
      Owner().Destroy();
    }
  };
  Object::Make("a").Add<Shell>();
  Object::Make("storm").Add<Storm>();
  Object::Make("b").Add<Shell>();
  World::Frame(0.01);
  EXPECT_EQ(World::All<Shell>().size(), 1u);
  World::Frame(0.01);
  EXPECT_EQ(told.back(), "shell frame");
}

// Effects give themselves back, dialogs close their neighbours: whoever hears of an end may end others.
TEST_F(SceneTest, EachIsToldOfItsEndOnceWhateverTheOthersDoThen) {
  struct Greedy : Shell {
    void Destroyed() override {
      Shell::Destroyed();
      Object& parent = *Owner().Parent();
      for (size_t i = parent.ChildCount(); i-- > 0;) parent.ChildAt(i)->Destroy();
      if (Object* last = parent.Child("last")) last->MoveTo(nullptr);  // it is too late for that
      Object::Make("lost").MoveTo(&parent);
    }
  };
  Object& beach = Object::Make("beach");
  Object::Make("first", &beach).Add<Greedy>();
  Object::Make("second", &beach).Add<Shell>();
  Object::Make("last", &beach).Add<Shell>();
  told.clear();
  beach.Destroy();
  EXPECT_EQ(Told(), (Words{"shell hidden", "shell destroyed", "shell hidden", "shell destroyed",
                           "shell hidden", "shell destroyed"}));
  World::Frame(0.01);
  EXPECT_TRUE(World::Active().Roots().empty());
}

TEST_F(SceneTest, WhoeverIsShownMayHideOrMoveWhatIsShownWithIt) {
  struct Shy : Shell {
    void Shown() override {
      Shell::Shown();
      Owner().Parent()->Child("b")->MoveTo(Owner().Parent()->Child("cave"));
      Owner().Hide();
    }
  };
  Object& beach = Object::Make("beach");
  beach.Hide();
  Object::Make("a", &beach).Add<Shy>().name = "a";
  Object::Make("b", &beach).Add<Shell>().name = "b";
  Object::Make("cave", &beach).Hide();
  beach.Show();
  EXPECT_EQ(Told(), (Words{"a created", "b created", "a shown", "a hidden"}));
  World::Frame(0.01);
  beach.Child("cave")->Show();
  World::Frame(0.01);
  EXPECT_EQ(Told(), (Words{"b shown", "b started", "b frame"}));
}

// One broken thing on the screen must not take the whole game away from the player.
TEST_F(SceneTest, AFailingComponentStopsNobodyElse) {
  struct Broken : Component {
    void Started() override { throw std::runtime_error("cracked"); }
    void EachFrame(double) override { throw std::runtime_error("cracked"); }
  };
  std::vector<std::string> errors;
  int listener = Log::Listen([&](LogKind, std::string_view line) { errors.emplace_back(line); });
  Object::Make("broken").Add<Broken>();
  Object& whole = Object::Make("whole");
  whole.Add<Shell>();
  Start(Tween::Value(&whole, 0, 1, 0, [](float) { throw std::runtime_error("torn"); }));
  Start(Tween::Value(&whole, 0, 1, 0, [](float) { told.push_back("moved"); }));
  for (int i = 0; i < 2; ++i) World::Frame(0.01);
  Log::Unlisten(listener);
  EXPECT_EQ(Told(),
            (Words{"shell created", "shell shown", "shell started", "shell frame", "moved", "shell frame"}));
  EXPECT_EQ(errors, (Words{"cracked\nin broken", "torn"})) << "not again with every frame";
}

TEST_F(SceneTest, OrderAmongSiblingsAndFindingByPath) {
  Object& beach = Make(
      R"(<object name="beach"><object name="a"/><object name="b"><object name="x"/></object><object name="c" hidden="yes" tag="goal"/></object>)");
  beach.Child("a")->ToFront();
  beach.Child("c")->SetRank(0);
  Words names;
  for (auto& child : beach.Children()) names.push_back(child->Name());
  EXPECT_EQ(names, (Words{"c", "b", "a"}));
  EXPECT_EQ(Object::Find("b/x"), beach.Child("b/x"));
  EXPECT_EQ(Object::Find("beach(Clone)/b/x"), beach.Child("b/x"));
  EXPECT_EQ(Object::Find("c"), nullptr);  // hidden
  EXPECT_EQ(Object::FindTagged("goal"), nullptr);
  beach.Child("c")->Show();
  EXPECT_EQ(Object::FindTagged("goal"), beach.Child("c"));
  EXPECT_EQ(Object::Find("b/none"), nullptr);
}

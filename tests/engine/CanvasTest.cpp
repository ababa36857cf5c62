#include "EngineKinds.h"
#include "FreshWorld.h"
#include "assets/Files.h"
#include "canvas/Canvas.h"
#include "canvas/Image.h"
#include "canvas/Label.h"
#include "canvas/Line.h"
#include "canvas/Mask.h"
#include "canvas/Stage.h"
#include "canvas/Words.h"
#include "controls/Button.h"
#include "controls/Scroll.h"
#include "fonts/Lettering.h"
#include "scene/Kinds.h"

using namespace engine;

namespace {

struct Dialog : Component, Operator {
  std::vector<std::string> asked;
  bool Operate(std::string_view operation, std::string_view argument) override {
    asked.push_back(std::string(operation) + " " + std::string(argument));
    return operation != "other";
  }
};
using Words_ = std::vector<std::string>;

struct CanvasTest : FreshWorld {
  CanvasTest() {
    AddEngineKinds();
    ComponentKind::Add<Dialog>();
    Stage::Resize({540, 960});
  }
  ~CanvasTest() override { Stage::Reset(); }

  void Tap(Vec2 at) {
    Touches::Down(1, at);
    Touches::Up(1, at);
    World::Frame(0.01), World::Frame(0.01), World::Frame(0.01);
  }
};

}  // namespace

TEST_F(CanvasTest, TheDesignFitsEveryPhone) {
  Object& root = Make(
      R"(<object><Canvas fits="yes"/><image name="corner" anchor="top-left" pivot="0 1" size="100"/></object>)");
  EXPECT_EQ(root.Child("corner")->ScreenPosition(), (Vec2{0, 960}));
  Stage::Resize({1536, 2048});  // a wide tablet keeps the height
  World::Frame(0.01);
  EXPECT_EQ(root.Size(), (Vec2{1440, 1920}));
  Stage::Resize({1080, 2520});
  World::Frame(0.01);
  EXPECT_EQ(root.Size(), (Vec2{1080, 2520}));
}

TEST_F(CanvasTest, ATapReachesTheTopmostThatCatchesIt) {
  Object& root = Make(R"(
      <object><Canvas/><Dialog/>
        <image name="below" size="200"><Button tap="below" argument="1"/></image>
        <image name="decoration" size="400"/>
        <image name="veil" size="400" catches="yes" hidden="yes"/>
      </object>)");
  Make(R"(<object order="-1"><Canvas/><image name="behind" size="1000" catches="yes"/></object>)");
  Dialog& dialog = *root.Get<Dialog>();
  Tap({270, 480});
  EXPECT_EQ(dialog.asked, Words_{"below 1"});
  root.Child("veil")->Show();
  Tap({270, 480});
  root.Child("veil")->Hide();
  root.Child("below")->Get<Button>()->SetUsable(false);
  Tap({270, 480});
  EXPECT_EQ(dialog.asked.size(), 1u);
  root.takesTouches = false;
  ASSERT_EQ(Stage::Hits({270, 480}).size(), 1u);
  EXPECT_EQ(Stage::Hits({270, 480})[0]->Owner().Name(), "behind");
}

TEST_F(CanvasTest, AFingerThatLeavesTheButtonDoesNotTap) {
  Object& root = Make(R"(<object><Canvas/><Dialog/><image size="100"><Button tap="go"/></image></object>)");
  Touches::Down(7, {270, 480});
  World::Frame(0.01);
  EXPECT_EQ(Touches::Now()[0].number, 0);
  Touches::Move(7, {270, 700});
  Touches::Up(7, {270, 700});
  World::Frame(0.01), World::Frame(0.01);
  EXPECT_TRUE(root.Get<Dialog>()->asked.empty());
  EXPECT_TRUE(Touches::Now().empty());
}

TEST_F(CanvasTest, AListTakesTheFingerFromItsButtonAndStaysWithinItsEdges) {
  Object& root = Make(R"(
      <object><Canvas/><Dialog/>
        <object name="list" size="400 400"><Mask/><Scroll content="rows"/>
          <object name="rows" anchor="top" pivot="0.5 1" size="400 1000">
            <image anchor="top" pivot="0.5 1" size="400 300"><Button tap="row"/></image>
          </object>
        </object>
      </object>)");
  Scroll& list = *root.Child("list")->Get<Scroll>();
  Touches::Down(1, {270, 480});
  World::Frame(0.01);
  for (float y = 480; y <= 540; y += 10) Touches::Move(1, {270, y}), World::Frame(0.01);
  Touches::Up(1, {270, 540});
  World::Frame(0.01);
  EXPECT_GT(list.Position().y, 60);
  EXPECT_TRUE(root.Get<Dialog>()->asked.empty());
  Touches::Down(1, {270, 400});  // below the button
  World::Frame(0.01);
  float before = list.Position().y;
  Touches::Move(1, {270, 430});
  World::Frame(0.01);
  EXPECT_GT(list.Position().y, before + 40);
  Touches::Up(1, {270, 430});
  World::Frame(0.01);
  list.ScrollTo({0, -500});
  World::Pass(1);
  EXPECT_EQ(list.Position().y, 0);
  list.ScrollToEnd();
  EXPECT_EQ(list.Position().y, 600);
}

TEST_F(CanvasTest, ALineSetsItsChildrenSideBySide) {
  Object& row = Make(
      R"(<object size="400 100" pivot="0 0"><Line gap="10"/><image size="100"/><image size="50"/></object>)");
  row.Get<Line>()->Arrange();
  EXPECT_EQ(row.ChildAt(0)->Position().x, 170);
  EXPECT_EQ(row.ChildAt(1)->Position().x, 255);
  row.ChildAt(0)->Destroy();
  World::Frame(0.01);
  EXPECT_EQ(row.ChildAt(0)->Position().x, 200);
}

TEST_F(CanvasTest, ATextTellsWhichOfItsLinksIsTouched) {
  Files::SetFolder("build/content");
  Label& label = *Make(R"(<label size="2000 60" text="I"/>)").Get<Label>();
  label.Say("See <link=\"1\">rules</link> or <link>ask</link>.");
  float far = label.TextSize().x / 2;
  std::vector<int> found;
  for (float x = -far; x < far; x += 4)
    if (int link = label.LinkAt({x, 0}); found.empty() || found.back() != link) found.push_back(link);
  EXPECT_EQ(found, (std::vector{-1, 0, -1, 1, -1}));
  label.Say("<link>unfinished");
  EXPECT_EQ(label.LinkAt({0, 0}), -1);
  Files::SetFolder({});
  TextStyles::Reset();
  Lettering::Reset();
}

TEST_F(CanvasTest, WordsTakeTheirArgumentsByPlaceOrName) {
  Words::SetSource([](std::string_view id) -> std::optional<std::string> {
    if (id == "1") return "{0} of {max}, {9}!";
    return {};
  });
  EXPECT_EQ(Words::Say("1", {{"0", "three"}, {"max", "{0}"}}), "three of {0}, {9}!");
  EXPECT_EQ(Words::Say("2"), "");
  Words::Reset();
}

#include <fstream>

#include "EngineKinds.h"
#include "FreshWorld.h"
#include "assets/Files.h"
#include "canvas/Image.h"
#include "motion/Animator.h"
#include "motion/Emitter.h"
#include "motion/Skeleton.h"

using namespace engine;

namespace {

struct MotionTest : FreshWorld {
  std::filesystem::path folder = testing::TempDir() + "motion";
  MotionTest() {
    AddEngineKinds();
    std::filesystem::create_directories(folder);
    Files::SetFolder(folder);
    Put("dot", R"(<skeleton name="dot">
      <bones><bone name="root" x="0" y="0"/><bone name="eye" parent="root" x="10" y="0"/></bones>
      <slots><slot name="eye" bone="eye" picture="none"/></slots>
      <skins><skin name="default"><picture name="hole" points="0 0, 1 0, 0 1"/></skin></skins>
      <animations>
        <animation name="hop" length="1"><bone name="root"><move>0 0 0; 1 0 40 linear</move></bone>
          <slot name="eye"><picture>0 none; 0.5 hole</picture></slot></animation>
        <animation name="rest" length="1"/>
      </animations></skeleton>)");
    Put("spring", R"(<clips>
      <clip name="in" length="0.5"><track of="word" what="scale">0 0 0; 0.5 2 2 linear</track>
        <track of="word" what="Image.share">0 0; 0.5 1 linear</track></clip>
      <clip name="out" length="1" loops="yes"><track what="alpha">0 1; 1 0 linear</track></clip>
    </clips>)");
  }
  ~MotionTest() override {
    Files::SetFolder({});
    Templates::Reset();
    SkeletonData::Reset();
    Animator::Reset();
  }
  void Put(const std::string& name, std::string_view text) {
    std::ofstream(folder / (name + ".xml")) << text;
  }
};

}  // namespace

TEST_F(MotionTest, ASkeletonPlaysTellsAndChanges) {
  Skeleton& skeleton = *Make(R"(<skeleton skeleton="dot"/>)").Get<Skeleton>();
  std::vector<std::string> told;
  skeleton.onComplete = [&](const std::string& name) {
    told.push_back(name);
    if (name == "hop") skeleton.Play("rest", true);  // a completion may set the next one
  };
  auto entry = skeleton.Play("hop", false);
  World::Frame(0.6);
  EXPECT_NEAR(skeleton.BonePlace("eye").dy, 24, 0.01);
  EXPECT_EQ(skeleton.ClippingShape()[1], (Vec2{11, 24}));
  skeleton.Play("hop", false);  // being replaced is no completion
  World::Frame(0.9);
  EXPECT_TRUE(told.empty());
  World::Frame(0.2);
  EXPECT_EQ(told, std::vector<std::string>{"hop"});
  EXPECT_EQ(skeleton.Playing()->animation->name, "rest");
  EXPECT_EQ(skeleton.Play("fly", true)->animation, nullptr);
  EXPECT_EQ(skeleton.Playing()->animation->name, "rest");

  entry = skeleton.Play("hop", false);
  entry->time = 1;
  entry->speed = -1;  // backwards from its end
  World::Frame(0.5);
  EXPECT_NEAR(skeleton.BonePlace("root").dy, 20, 0.01);
  World::Frame(2);
  EXPECT_EQ(skeleton.BonePlace("root").dy, 0);
}

TEST_F(MotionTest, AClipHoldsItsFirstKeysAtOnceAndTellsItsEnd) {
  Object& banner = Make(R"(<object><Animator clips="spring" waits="yes"/><image name="word"/></object>)");
  Object& word = *banner.Child("word");
  Animator& animator = *banner.Get<Animator>();
  int ends = 0;
  animator.Play("in", [&] { ++ends; });
  EXPECT_EQ(word.place.scale, (Vec2{0, 0}));
  World::Frame(0.25);
  EXPECT_EQ(word.place.scale, (Vec2{1, 1}));
  EXPECT_EQ(word.Get<Image>()->share, 0.5f);
  World::Frame(0.3);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(word.place.scale, (Vec2{2, 2}));
  std::vector<std::string> ended;
  animator.onEnd.Add([&](std::string_view clip) { ended.emplace_back(clip); });
  animator.Play("out");
  World::Frame(1.25);
  EXPECT_NEAR(banner.alpha, 0.75f, 1e-5f);
  World::Frame(1);
  EXPECT_EQ(ended, (std::vector<std::string>{"out", "out"}));  // each round of a loop
  animator.Play("missing", [&] { ++ends; });
  EXPECT_EQ(ends, 2);
}

TEST_F(MotionTest, ABurstBurnsOutAndBeginsAnewWhenShownAgain) {
  Emitter& burst = *Make(R"(<emitter burst="12" life="0.1 0.4"/>)").Get<Emitter>();
  EXPECT_EQ(burst.Count(), 12u);
  World::Pass(0.5);
  EXPECT_EQ(burst.Count(), 0u);
  burst.Owner().Hide();
  burst.Owner().Show();
  EXPECT_EQ(burst.Count(), 12u);
  burst.Owner().Hide();
  EXPECT_EQ(burst.Count(), 0u);

  Emitter& three = *Make(R"(<emitter burst="2" bursts="3" pause="0.1" life="9"/>)").Get<Emitter>();
  World::Frame(0.15);
  EXPECT_EQ(three.Count(), 4u);
  World::Frame(5);
  EXPECT_EQ(three.Count(), 6u);
}

#include "board/Announcements.h"
#include "buses/Announce.h"
#include "canvas/Label.h"
#include "framework/FreshGame.h"
#include "scene/Object.h"
#include "screen/debug/WeaponFigures.h"

using namespace game;
using WeaponTestScriptTest = FreshGame;

TEST_F(WeaponTestScriptTest, EachFigureHasItsLine) {
  engine::Object& object = engine::Object::Make("overlay");
  engine::Label& label = object.Add<engine::Label>();
  object.Add<WeaponFigures>();
  Frame();
  Announce(WeaponSolved{3});
  Announce(BoardWeighed{{.singleRatio = 0.25f}, 70});
  EXPECT_EQ(label.text,
            "HintCount：0\nHint2Count：0\nWeaponCount：0\nSolveCount：3\nBlankRate:0%\n1*1Rate:25%\n"
            "ReduceLineCount:0\nMaxReduceLines:0\nCurComplexity:70");
  Announce(WeaponTestBegan{});
  EXPECT_NE(label.text.find("SolveCount：0"), label.text.npos);
  object.Destroy();
  Frame();
  Announce(WeaponSolved{4});
}

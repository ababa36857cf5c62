#include "app/Messenger.h"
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
  Messenger::Broadcast("RefreshSolveWeaponCount", 3);
  Messenger::Broadcast("OneBlockRate", 0.25f);
  EXPECT_EQ(label.text,
            "HintCount：0\nHint2Count：0\nWeaponCount：0\nSolveCount：3\nBlankRate:0%\n1*1Rate:25%\n"
            "ReduceLineCount:0\nMaxReduceLines:0\nCurComplexity:0");
  Messenger::Broadcast("ResetWeaponTest");
  EXPECT_NE(label.text.find("SolveCount：0"), label.text.npos);
  object.Destroy();
  Frame();
  Messenger::Broadcast("RefreshSolveWeaponCount", 4);
}

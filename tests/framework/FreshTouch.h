#pragma once
#include "canvas/Graphic.h"
#include "canvas/Stage.h"
#include "framework/FreshGame.h"

// A phone's screen, and things on it that can be touched.
struct FreshTouch : FreshGame {
  void SetUp() override {
    FreshGame::SetUp();
    engine::Stage::Resize({540, 960}, 200);
  }
  void TearDown() override {
    FreshGame::TearDown();
    engine::Stage::Reset();
  }
  // Its pivot is in its middle.
  static engine::Object& Square(engine::Vec2 at, float size) {
    engine::Object& square = engine::Object::Make("square");
    square.SetSize({size, size});
    square.SetPosition(at);
    square.Add<engine::Graphic>().catches = true;
    return square;
  }
};

#pragma once
#include <gtest/gtest.h>

#include "app/Resets.h"
#include "scene/World.h"

// Each test starts as the program does, and leaves nothing behind.
struct FreshGame : testing::Test {
  void SetUp() override { game::Resets::Run(); }
  void TearDown() override { game::Resets::Run(); }
  static void Frame(double seconds = 0.01) { engine::World::Frame(seconds); }
};

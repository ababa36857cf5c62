/*
 * Tests where a context looks for a value, how scene objects find their context, and how used
 * objects are recycled. A lookup starts with the groups added to a context, goes on to its own
 * items and ends with its parent. The root context is shared by the whole program, so a reset has
 * to empty it.
 */
#include "framework/FreshGame.h"
#include "messaging/Context.h"
#include "messaging/Messenger.h"
#include "utility/ObjectRecycler.h"

using namespace OVF;
using engine::Object;

namespace {

struct ContextTest : FreshGame {};
struct Shell : IRecyclable {
  int pearls = 0;
  void PrepareForRecycle() override { pearls = 0; }
};

}  // namespace

TEST_F(ContextTest, TheNearestAnswerCounts) {
  auto parent = std::make_shared<Context>();
  Context child(parent);
  EXPECT_TRUE(parent->Set(std::make_shared<int>(1)));
  // A second value of the same type is refused and the first one stays.
  EXPECT_FALSE(parent->Set(std::make_shared<int>(2)));
  EXPECT_EQ(*child.Get<int>(), 1);
  child.Set(std::make_shared<int>(3));
  EXPECT_EQ(*child.Get<int>(), 3);

  auto scene = std::make_shared<ContextItemGroup>();
  scene->Set(std::make_shared<int>(4));
  child.AddItemGroup(scene);
  // Adding a group twice has no further effect: the single removal below is enough to uncover the
  // 3 again.
  child.AddItemGroup(scene);
  EXPECT_EQ(*child.Get<int>(), 4);
  child.RemoveItemGroup(scene);
  EXPECT_EQ(*child.Get<int>(), 3);
  EXPECT_EQ(child.Get<Messenger>(), nullptr);
}

TEST_F(ContextTest, TheBusesAreFoundByTheirPlainName) {
  auto bus = std::make_shared<Messenger>();
  Context::RootContext().Set(bus);
  EXPECT_EQ(Context::RootContext().Get<Messenger>("Messenger"), bus.get());
  // The name is found, but asking for it as another type throws instead of returning null.
  EXPECT_THROW(Context::RootContext().Get<int>("Messenger"), std::logic_error);
  game::Resets::Run();
  EXPECT_EQ(Context::RootContext().Get<Messenger>(), nullptr);
}

TEST_F(ContextTest, AnObjectsContextHoldsForAllBelowIt) {
  Object& beach = Object::Make("beach");
  Object& rock = Object::Make("rock", &Object::Make("pool", &beach));
  // "pool" has no context of its own, so the search from "rock" climbs past it to "beach". Once
  // moved out, "rock" falls back to the root.
  auto context = std::make_shared<Context>();
  Context::SetContext(&beach, context);
  EXPECT_EQ(&Context::GetContext(rock), context.get());
  rock.MoveTo(nullptr);
  EXPECT_EQ(&Context::GetContext(rock), &Context::RootContext());
  Context::SetContext(&beach, nullptr);
  EXPECT_EQ(&Context::GetContext(beach), &Context::RootContext());
  EXPECT_THROW(Context::SetContext(nullptr, context), std::invalid_argument);
}

TEST_F(ContextTest, WhatCameBackIsWashedAtTheFramesEnd) {
  using Shells = ObjectRecycler<Shell>;
  auto shell = Shells::Get();
  Shell* first = shell.get();
  first->pearls = 3;
  Shells::Recycle(std::move(shell));
  // What was given back is not handed out before the frame ends, so the next Get has to make
  // another object.
  EXPECT_EQ(Shells::CacheCount(), 0u);
  auto other = Shells::Get();
  EXPECT_NE(other.get(), first);
  Frame();
  Shells::Recycle(std::move(other));
  Frame();
  EXPECT_EQ(Shells::CacheCount(), 2u);
  // The youngest comes out first: this call takes the other object, and the next one gets the
  // first, washed to 0.
  Shells::Get();
  shell = Shells::Get();
  EXPECT_EQ(shell.get(), first);
  EXPECT_EQ(shell->pearls, 0);
}

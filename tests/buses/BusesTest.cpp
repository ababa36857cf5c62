#include <gtest/gtest.h>

#include "app/Resets.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "scene/World.h"

using namespace game;

// One request and its answer: the message arrives with the frame's deliveries, the command with the next
// pass.
TEST(Buses, ARequestGoesToTheScreenAndItsAnswerComesBack) {
  Resets::Run();
  std::vector<std::string> heard;
  auto screen = MessageQueue::Subscribe<EffectMessage>([&](const Message& message) {
    heard.push_back(message.name);
    EXPECT_EQ(*message.Get<std::vector<int>>(), std::vector{3});
    EXPECT_TRUE(message.Argument<bool>("isSpecialBlockShaked"));
    EXPECT_EQ(message.Argument<int>("missing", 7), 7);
    EXPECT_EQ(message.Get<int>(), nullptr) << "it carries something else";
    CommandQueue::Send<EffectCommand>(EffectCommand::ClearBlocksEnd);
  });
  CommandQueue::Register<EffectCommand>([&](const Command& command) { heard.push_back(command.name); });

  MessageQueue::Post<EffectMessage>(EffectMessage::ClearBlocksStart, std::vector{3},
                                    {{"isSpecialBlockShaked", true}});
  EXPECT_TRUE(heard.empty());
  engine::Tasks loop;
  loop.Start(CommandQueue::Dispatch());
  engine::World::Frame(0.01);
  EXPECT_EQ(heard, std::vector<std::string>{"ClearBlocksStart"});
  loop.Start(CommandQueue::Dispatch());
  engine::World::Frame(0.01);
  EXPECT_EQ(heard, (std::vector<std::string>{"ClearBlocksStart", "ClearBlocksEnd"}));
}

#include "board/headless/HeadlessScreen.h"

#include <map>

#include "board/round/GuidedRound.h"
#include "board/round/SecondChanceController.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "state/GameGlobals.h"

namespace game {

namespace {

constexpr double clearTime = 0.12, obstacleTime = 0.2, recordedSlideTime = 0.5;  // seconds

// "BlocksFallStart" is answered by "BlocksFallEnd"; "" for a message that nobody waits for.
std::string EndOf(std::string_view start) {
  constexpr std::string_view tail = "Start";
  if (!start.ends_with(tail)) return "";
  return std::string(start.substr(0, start.size() - tail.size())) + "End";
}

template <class Commands>
engine::Task<> SendLater(std::string command, double seconds, std::any payload) {
  co_await engine::Seconds(seconds);
  CommandQueue::Send<Commands>(command, std::move(payload));
}

}  // namespace

template <class Commands>
void HeadlessScreen::Answer(std::string command, double seconds, std::any payload) {
  if (command.empty()) return;
  if (seconds > 0) {
    Run(SendLater<Commands>(std::move(command), seconds, std::move(payload)));
  } else {
    CommandQueue::Send<Commands>(command, std::move(payload));
  }
}

void HeadlessScreen::Started() {
  MessageQueue::Subscribe<BlocksMessage>({this, &HeadlessScreen::HandleBlocksMessage}, &Owner());
  MessageQueue::Subscribe<EffectMessage>({this, &HeadlessScreen::HandleEffectMessage}, &Owner());
  MessageQueue::Subscribe<GameMessage>({this, &HeadlessScreen::HandleGameMessage}, &Owner());
  using Texts = std::map<std::string, std::string>;
  MessageQueue::SubscribeAlone<Texts>(
      GameMessage::BestScoreBoardStart,
      [](const Texts&) { CommandQueue::Send<GameCommand>(GameCommand::BestScoreBoardEnd); }, &Owner());
  MessageQueue::SubscribeAlone<Texts>(
      GameMessage::BestScoreEffectShowStart,
      [](const Texts&) { CommandQueue::Send<GameCommand>(GameCommand::IdleEffectEnd); }, &Owner());
  CommandQueue::Send<GameCommand>(GameCommand::UIInitEnd);
  CommandQueue::Send<GameCommand>(GameCommand::BlockInitEnd);
}

bool HeadlessScreen::Push(const Move& move) {
  if (!GuidedRound::Takes(move)) return false;
  CommandQueue::Send<BlocksCommand>(BlocksCommand::BlocksMoveStart, move);
  return true;
}

void HeadlessScreen::RecordMove(const Move& move) {
  Answer<BlocksCommand>(std::string(BlocksCommand::BlocksMoveStart), recordedSlideTime, move);
}

void HeadlessScreen::HandleBlocksMessage(const Message& message) {
  if (message.name == BlocksMessage::BlocksMoveConfirmStart)
    return Answer<BlocksCommand>(std::string(BlocksCommand::BlocksMoveEnd));
  double seconds = message.name == BlocksMessage::BlocksFallStart   ? GameGlobals::FallDuration
                   : message.name == BlocksMessage::BlocksRiseStart ? GameGlobals::RiseDuration
                                                                    : 0;
  Answer<BlocksCommand>(EndOf(message.name), seconds);
}

void HeadlessScreen::HandleEffectMessage(const Message& message) {
  if (message.name == EffectMessage::ClearBlocksStart || message.name == EffectMessage::ClearBlocksByPosStart)
    return Answer<EffectCommand>(std::string(EffectCommand::ClearBlocksEnd), clearTime);
  if (message.name == EffectMessage::IceEffStart || message.name == EffectMessage::StoneEffStart)
    return Answer<EffectCommand>(EndOf(message.name), obstacleTime);
  if (message.name == EffectMessage::BomberEffectStart || message.name == EffectMessage::HammerEffectStart ||
      message.name == EffectMessage::ShuffleEffectStart)
    return Answer<EffectCommand>(std::string(EffectCommand::UseToolEffectEnd));
  Answer<EffectCommand>(EndOf(message.name));
}

void HeadlessScreen::HandleGameMessage(const Message& message) {
  if (message.name == GameMessage::GoldBlockEliminateADStart ||
      message.name == GameMessage::GoldBlockSecondEliminateADStart)
    return Answer<GameCommand>(std::string(takesGoldOffer && !GameGlobals::IsMiniGameScene()
                                               ? GameCommand::GoldBlockEliminateADSuccess
                                               : GameCommand::GoldBlockEliminateADFail));
  if (message.name == GameMessage::SecondChanceStart)
    return AnswerSecondChance(message.Get<bool>() && *message.Get<bool>());
  if (message.name == GameMessage::AdventureGuidePause)
    return Answer<GameCommand>(std::string(GameCommand::GuidePauseEnd));
  Answer<GameCommand>(EndOf(message.name));
}

void HeadlessScreen::AnswerSecondChance(bool isOffered) {
  auto over = [] { CommandQueue::Send<GameCommand>(GameCommand::GameSecondChanceEnd); };
  if (!isOffered || !takesSecondChance) return over();
  SecondChanceController::Instance().SecondChance(over);
}

}  // namespace game

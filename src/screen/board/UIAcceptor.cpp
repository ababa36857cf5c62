#include "screen/board/UIAcceptor.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "board/loops/GameLoopHelper.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "scene/Object.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/ScoreEffects.h"
#include "services/dialogs/DialogController.h"
#include "state/LogHelper.h"

namespace game {

namespace {

// Blocks that have been cut, frozen or turned to stone stand there at once as they are now.
constexpr std::pair<std::string_view, std::string_view> changes[] = {
    {EffectMessage::BronzeEffectStart, EffectCommand::BronzeEffectEnd},
    {EffectMessage::GoldEffectPreviewStart, EffectCommand::GoldEffectPreviewEnd},
    {EffectMessage::IceEffStart, EffectCommand::IceEffEnd},
    {EffectMessage::IceTipEffStart, EffectCommand::IceTipEffEnd},
    {EffectMessage::StoneEffStart, EffectCommand::StoneEffEnd},
    {EffectMessage::StoneTipEffStart, EffectCommand::StoneTipEffEnd},
    {EffectMessage::SplitTipEffStart, EffectCommand::SplitTipEffEnd},
    {EffectMessage::StreamLightEffStart, EffectCommand::StreamLightEffEnd},
};

// A request with another payload than expected counts as one without.
template <class T>
T Payload(const Message& message) {
  const T* payload = message.Get<T>();
  return payload ? *payload : T{};
}

}  // namespace

GamePlayDialog& UIAcceptor::Board() const { return *Owner().Get<GamePlayDialog>(); }

void UIAcceptor::Started() {
  MessageQueue::Subscribe<BlocksMessage>({this, &UIAcceptor::TakeBlocksMessage}, &Owner());
  MessageQueue::Subscribe<GameMessage>({this, &UIAcceptor::TakeGameMessage}, &Owner());
  MessageQueue::Subscribe<EffectMessage>({this, &UIAcceptor::TakeEffectMessage}, &Owner());
}

void UIAcceptor::TakeBlocksMessage(const Message& message) {
  const std::string& name = message.name;
  if (name == BlocksMessage::BlocksMoveConfirmStart) {
    Board().Move(Payload<Move>(message));
    CommandQueue::Send<BlocksCommand>(BlocksCommand::BlocksMoveEnd);
  } else if (name == BlocksMessage::BlocksFallStart) {
    Board().DownBlockItemsAnim(Payload<std::vector<rules::Fall>>(message),
                               CommandQueue::AnswerWith<BlocksCommand>(BlocksCommand::BlocksFallEnd));
  } else if (name == BlocksMessage::BlocksGenerateStart) {
    Board().AddBlockItems(Payload<Row>(message));
    CommandQueue::Send<BlocksCommand>(BlocksCommand::BlocksGenerateEnd);
  } else if (name == BlocksMessage::BlocksRiseStart) {
    Board().BlocksRise(CommandQueue::AnswerWith<BlocksCommand>(BlocksCommand::BlocksRiseEnd));
  }
}

void UIAcceptor::TakeEffectMessage(const Message& message) {
  const std::string& name = message.name;
  bool hasShaken = message.Argument<bool>("isSpecialBlockShaked");
  if (name == EffectMessage::ClearBlocksStart) {
    Board().ClearBlocksByLines(Payload<std::vector<int>>(message), hasShaken,
                               CommandQueue::AnswerWith<EffectCommand>(EffectCommand::ClearBlocksEnd));
  } else if (name == EffectMessage::ClearBlocksByPosStart) {
    Board().ClearBlocksByPos(Payload<std::vector<int>>(message), hasShaken,
                             CommandQueue::AnswerWith<EffectCommand>(EffectCommand::ClearBlocksEnd));
  } else if (name == EffectMessage::ShowScoreEffStart) {
    Owner().GetOrAdd<ScoreEffects>().ShowScore(
        message.Argument<int>("clearScore"), message.Argument<int>("iceBlockNum"),
        CommandQueue::AnswerWith<EffectCommand>(EffectCommand::ShowScoreEffEnd));
  } else if (name == EffectMessage::GrayBlockEffectStart) {
    Board().ShowGameOverGrayEff(CommandQueue::AnswerWith<EffectCommand>(EffectCommand::GrayBlockEffectEnd));
  } else if (name == EffectMessage::CheckDeaWarning) {
    // Unless the player has slid already: then the board is a step ahead of its views.
    if (GameLoopHelper::RecordCanPlay()) Board().ShowBoardAsItIs();
    Board().CheckDeadWarning();
  } else if (name == EffectMessage::GoldEffectStart) {
    for (auto& cells : message.Argument<std::vector<std::vector<int>>>("clearSpecialEdgeBlocksGold"))
      Board().ClearBlocks(cells);
    CommandQueue::Send<EffectCommand>(EffectCommand::GoldEffectEnd);
  } else if (name == EffectMessage::BomberEffectStart || name == EffectMessage::HammerEffectStart ||
             name == EffectMessage::ShuffleEffectStart) {
    CommandQueue::Send<EffectCommand>(EffectCommand::UseToolEffectEnd);
  } else if (auto change =
                 std::ranges::find(changes, name, &std::pair<std::string_view, std::string_view>::first);
             change != std::end(changes)) {
    Board().ShowChangedBlocks();
    CommandQueue::Send<EffectCommand>(change->second);
  }
}

void UIAcceptor::TakeGameMessage(const Message& message) {
  const std::string& name = message.name;
  if (name == GameMessage::GameStartStart) {
    Board().StartGame(message.Get<game::Board>());
    CommandQueue::Send<GameCommand>(GameCommand::GameStartEnd);
  } else if (name == GameMessage::SplashAnimationStart) {
    Board().SplashAnimation(CommandQueue::AnswerWith<GameCommand>(GameCommand::SplashAnimationEnd));
  } else if (name == GameMessage::SecondChanceStart) {
    if (!message.Get<bool>()) LogHelper::LogError("SecondChanceStart says not whether there is an offer");
    Board().ShowSecondChanceDialog(Payload<bool>(message));
  } else if (name == GameMessage::GameOverStart) {
    Board().ShowGameOverEff(CommandQueue::AnswerWith<GameCommand>(GameCommand::GameOverEnd));
  } else if (name == GameMessage::ShowGameOverDialog) {
    Board().ShowGameOverDialog();
  } else if (name == GameMessage::ShakeNoticeStart) {
    DialogController::ShowShakeNotice();
  } else if (name == GameMessage::GoldBlockEliminateADStart ||
             name == GameMessage::GoldBlockSecondEliminateADStart ||
             name == GameMessage::GoldBlockEliminateFail) {
    CommandQueue::Send<GameCommand>(GameCommand::GoldBlockEliminateADFail);
  }
}

}  // namespace game

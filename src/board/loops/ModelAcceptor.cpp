#include "board/loops/ModelAcceptor.h"

#include <map>

#include "board/clears/EliminateManager.h"
#include "board/clears/SpecialEffects.h"
#include "board/loops/BaseGameLoop.h"
#include "board/round/ClearTipManager.h"
#include "board/round/IceStoneBlocksManager.h"
#include "board/round/SecondChanceController.h"
#include "board/round/StreamLightManager.h"
#include "buses/CommandQueue.h"

namespace game {

namespace {

engine::Ref<BaseGameLoop> current;

using Answers = std::map<std::string_view, void (*)()>;

// Most answers only let the loop go on; these mean something more to it, or are for a manager of the round.
template <auto method>
void ToLoop() {
  (current.Get()->*method)();
}
template <class Manager, auto method>
void To() {
  (Manager::Instance().*method)();
}

void HandleBlocksCommand(const Command& command) {
  if (!current) return;
  if (command.name == BlocksCommand::BlocksMoveStart) {
    if (const Move* move = command.Get<Move>()) current->ReceiveInput(*move);
  } else if (command.name == BlocksCommand::ChangeBlockType) {
    if (const Block* changed = command.Get<Block>()) current->ChangeBlockType(*changed);
  } else {
    current->Answered(command.name);
  }
}

void HandleAnswer(const Answers& answers, const Command& command) {
  if (!current) return;
  auto found = answers.find(command.name);
  found == answers.end() ? current->Answered(command.name) : found->second();
}

void HandleGameCommand(const Command& command) {
  static const Answers answers = {
      {GameCommand::UIInitEnd, ToLoop<&BaseGameLoop::UIInitEnd>},
      {GameCommand::BlockInitEnd, ToLoop<&BaseGameLoop::BlockInitEnd>},
      {GameCommand::GameOverEnd, ToLoop<&BaseGameLoop::GameOverEnd>},
      {GameCommand::UseToolStart, ToLoop<&BaseGameLoop::UseToolStart>},
      {GameCommand::GameRestartStart, ToLoop<&BaseGameLoop::GameRestart>},
      {GameCommand::GameOverRestartStart, ToLoop<&BaseGameLoop::GameOverRestart>},
      {GameCommand::GoldBlockEliminateADSuccess, To<SpecialEffects, &SpecialEffects::GoldAdSuccess>},
      {GameCommand::GoldBlockEliminateADFail, To<SpecialEffects, &SpecialEffects::GoldAdFail>},
      {GameCommand::ShowClearTip, To<ClearTipManager, &ClearTipManager::ShowClearTipOnSessionResume>},
  };
  HandleAnswer(answers, command);
}

void HandleEffectCommand(const Command& command) {
  static const Answers answers = {
      {EffectCommand::ClearBlocksEnd, To<EliminateManager, &EliminateManager::ClearEnd>},
      {EffectCommand::ShowScoreEffEnd, To<EliminateManager, &EliminateManager::ScoreEffEnd>},
      {EffectCommand::BronzeEffectEnd, To<SpecialEffects, &SpecialEffects::BronzeEffectEnd>},
      {EffectCommand::GoldEffectPreviewEnd, To<SpecialEffects, &SpecialEffects::GoldEffectPreviewEnd>},
      {EffectCommand::GoldEffectEnd, To<SpecialEffects, &SpecialEffects::GoldEliminateEnd>},
      {EffectCommand::IceEffEnd, To<IceStoneBlocksManager, &IceStoneBlocksManager::IceEffEnd>},
      {EffectCommand::IceTipEffEnd, To<IceStoneBlocksManager, &IceStoneBlocksManager::IceTipEffEnd>},
      {EffectCommand::StoneEffEnd, To<IceStoneBlocksManager, &IceStoneBlocksManager::StoneEffEnd>},
      {EffectCommand::StoneTipEffEnd, To<IceStoneBlocksManager, &IceStoneBlocksManager::StoneTipEffEnd>},
      {EffectCommand::SplitTipEffEnd, To<IceStoneBlocksManager, &IceStoneBlocksManager::SplitTipEffEnd>},
      {EffectCommand::StreamLightEffEnd, To<StreamLightManager, &StreamLightManager::StreamLightEffEnd>},
      {EffectCommand::GrayBlockEffectEnd,
       To<SecondChanceController, &SecondChanceController::GrayBlockEffectEnd>},
  };
  HandleAnswer(answers, command);
}

}  // namespace

void ModelAcceptor::Register(BaseGameLoop& gameLoop) {
  current = gameLoop;
  CommandQueue::UnRegister<BlocksCommand>(HandleBlocksCommand);
  CommandQueue::UnRegister<GameCommand>(HandleGameCommand);
  CommandQueue::UnRegister<EffectCommand>(HandleEffectCommand);
  CommandQueue::Register<BlocksCommand>(HandleBlocksCommand);
  CommandQueue::Register<GameCommand>(HandleGameCommand);
  CommandQueue::Register<EffectCommand>(HandleEffectCommand);
}

BaseGameLoop* ModelAcceptor::GameLoop() { return current.Get(); }

}  // namespace game

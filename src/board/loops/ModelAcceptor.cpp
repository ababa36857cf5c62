#include "board/loops/ModelAcceptor.h"

#include "base/Log.h"
#include "board/loops/BaseGameLoop.h"
#include "board/round/MoveHints.h"
#include "buses/CommandQueue.h"
#include "buses/Request.h"

namespace game {

namespace {

engine::Ref<BaseGameLoop> current;

// What the player and the screen say unasked. False for everything else: that is an answer.
bool IsTaken(BaseGameLoop& loop, const Command& command) {
  const std::string& name = command.name;
  if (name == BlocksCommand::BlocksMoveStart) {
    const Move* move = command.Get<Move>();
    move ? loop.ReceiveInput(*move) : engine::Log::Error("\"{}\" carries no slide", name);
  } else if (name == BlocksCommand::ChangeBlockType) {
    const Block* changed = command.Get<Block>();
    changed ? loop.ChangeBlockType(*changed) : engine::Log::Error("\"{}\" carries no block", name);
  } else if (name == GameCommand::UIInitEnd) {
    loop.ScreenIsReady();
  } else if (name == GameCommand::BlockInitEnd) {
    loop.BlocksAreReady();
  } else if (name == GameCommand::UseToolStart) {
    loop.UseToolStart();
  } else if (name == GameCommand::GameRestartStart) {
    loop.GameRestart();
  } else if (name == GameCommand::GameOverRestartStart) {
    loop.GameOverRestart();
  } else if (name == GameCommand::ShowClearTip) {
    MoveHints::Instance().ShowSoon();
  } else {
    return false;
  }
  return true;
}

template <class Names>
void Take(const Command& command) {
  if (current && !IsTaken(*current, command)) Awaited::Arrive(Names::Channel, command);
}

template <class Names>
void Listen() {
  CommandQueue::UnRegister<Names>(&Take<Names>);
  CommandQueue::Register<Names>(&Take<Names>);
}

}  // namespace

void ModelAcceptor::Register(BaseGameLoop& gameLoop) {
  current = gameLoop;
  Listen<BlocksCommand>();
  Listen<GameCommand>();
  Listen<EffectCommand>();
}

BaseGameLoop* ModelAcceptor::GameLoop() { return current.Get(); }

}  // namespace game

#pragma once
#include "board/BoardRoom.h"
#include "board/model/CurrentBoard.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "screen/ScreenRoom.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/EffectController.h"
#include "services/FreshServices.h"

namespace game {

// The board's screen without a round behind it: the test asks, and hears what the screen answers.
struct BoardViewFixture : FreshServices {
  struct Heard {
    Command command;
    double at;
  };
  std::vector<Heard> heard;
  GamePlayDialog* view = nullptr;

  void SetUp() override {
    FreshServices::SetUp();
    BoardRoom::Open();
    ScreenRoom::Open();
    EndGuide();
    GameGlobals::SetCellSize(116, 0);
    BoardRoom::LoadTables();
    Listen<BlocksCommand>();
    Listen<EffectCommand>();
    Listen<GameCommand>();
    _loop.Start(RunCommands());
    engine::Object& screen = Make(R"(
      <object name="GamePlayDialog">
        <GamePlayDialog blockGroup="blocks"/>
        <EffectController effGroup="effGroup" blockGroupBg="water" readyGroup="readyGroup"/>
        <UIAcceptor/>
        <object name="water"/>
        <object name="blocks"/>
        <object name="effGroup"/>
        <object name="readyGroup"/>
      </object>)");
    screen.Rename("GamePlayDialog");
    GameGlobals::FindPlayDialog();
    view = screen.Get<GamePlayDialog>();
    Pass(0.05);
    heard.clear();
  }
  void TearDown() override {
    _loop.StopAll();
    FreshServices::TearDown();
  }

  // Blocks as length and cell, all blue.
  void Lay(std::initializer_list<std::pair<int, int>> blocks) {
    Board board;
    for (auto [length, cell] : blocks) EXPECT_TRUE(board.Put({length, BlockColor::Blue, cell}));
    CurrentBoard::SetBlocks(board);
    view->ShowAnew(board);
  }
  BlockItem& At(int cell) { return *view->GetBlockItemByPosIndex(cell); }

  static void Pass(double seconds) { engine::World::Pass(seconds); }
  // How often that answer has come.
  int Count(std::string_view name) const {
    return static_cast<int>(std::ranges::count(heard, name, [](auto& h) { return h.command.name; }));
  }

 private:
  template <class Names>
  void Listen() {
    CommandQueue::Register<Names>([this](const Command& command) {
      heard.push_back({command, engine::Clock::Game()});
    });
  }
  static engine::Task<> RunCommands() {
    for (;;) co_await CommandQueue::Dispatch();
  }
  engine::Tasks _loop;
};

}  // namespace game

#include "board/modes/MiniGame.h"

#include "board/loops/BonusGameLoop.h"
#include "board/loops/GlassLoop.h"
#include "board/rows/WaitingRows.h"
#include "scene/Object.h"
#include "state/GameGlobals.h"
#include "state/neighbours/MiniGames.h"

namespace game {

void MiniGame::CountSlide() const { ++GameGlobals::MiniGameSlideCount; }
void MiniGame::CountRows(int rows) const { GameGlobals::MiniGameClearedLines += rows; }

Row MiniGame::TakeRow(WaitingRows& waiting) const { return waiting.TakeNext(); }
void MiniGame::PrepareRow(WaitingRows& waiting) const { waiting.PrepareAfterRise(); }

void GlassGame::AddLoop(engine::Object& screen) const { screen.Add<GlassLoop>(); }
Row GlassGame::TakeRow(WaitingRows& waiting) const { return waiting.TakeNextInDepth(); }

void LeverGame::AddLoop(engine::Object& screen) const { screen.Add<BonusGameLoop>(); }
std::optional<Board> LeverGame::FirstBoard() const { return Board::Read(MiniGames::Get().FirstBoard()); }

}  // namespace game

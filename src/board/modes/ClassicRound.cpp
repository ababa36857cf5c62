#include "board/modes/ClassicRound.h"

#include "board/loops/GameLoop.h"
#include "board/round/ObstacleStep.h"
#include "board/rows/WaitingRows.h"
#include "scene/Object.h"

namespace game {

void ClassicRound::AddLoop(engine::Object& screen) const { screen.Add<GameLoop>(); }

Row ClassicRound::TakeRow(WaitingRows& waiting) const { return waiting.TakeNext(); }
void ClassicRound::PrepareRow(WaitingRows& waiting) const { waiting.PrepareAfterRise(); }

engine::Task<> ClassicRound::Freeze(const RoundSteps& steps) const { return ObstacleStep::Place(steps); }

}  // namespace game

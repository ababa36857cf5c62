#include "board/BoardRoom.h"

#include "board/BoardModel.h"
#include "board/loops/InputModel.h"
#include "board/model/BoardTables.h"
#include "board/modes/ClassicRound.h"
#include "board/modes/MiniGame.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/BlockModelManager.h"
#include "board/rows/RowGeneration.h"
#include "board/tools/ToolChest.h"
#include "scene/Kinds.h"
#include "state/neighbours/RoundRules.h"

namespace game {

namespace {

class Rules : public RoundRules {
 public:
  engine::Task<> Load() override {
    BoardModel::LoadTables();
    co_return;
  }
  int UnitScoreFor(int score) override { return BoardTables::UnitScoreFor(score); }
  bool IsLastGuideStep(int step) override { return Tutorial::Get().IsLastStep(step); }
  bool HasScriptedRows() override { return RowGeneration::HasScriptedRows(); }
  int GuideStepOffset() override { return Tutorial::Get().StepOffset(); }
  void RecordFromHere() override { BlockModelManager::Instance().RecordFromHere(); }
};

}  // namespace

void BoardRoom::Open() {
  static Rules rules;
  RoundRules::Register(&rules);
  ToolBox::Register(&ToolChest::Instance());

  engine::ComponentKind::Add<BikeRescue, ClassicRound, DepthGame, FireFighting, InputModel, LaserGame,
                             ToiletRun>();
}

}  // namespace game

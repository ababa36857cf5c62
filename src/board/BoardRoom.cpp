#include "board/BoardRoom.h"

#include "board/BoardModel.h"
#include "board/loops/InputModel.h"
#include "board/model/BoardTables.h"
#include "board/modes/ClassicRound.h"
#include "board/modes/GoalMode.h"
#include "board/modes/MiniGame.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/BlockModelManager.h"
#include "board/rows/RowGeneration.h"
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

  using engine::ComponentKind;
  ComponentKind::Add<BikeRescue>("BikeRescue");
  ComponentKind::Add<ClassicRound>("ClassicRound");
  ComponentKind::Add<DailyLevel>("DailyLevel");
  ComponentKind::Add<DepthGame>("DepthGame");
  ComponentKind::Add<FireFighting>("FireFighting");
  ComponentKind::Add<InputModel>("InputModel");
  ComponentKind::Add<JourneyLevel>("JourneyLevel");
  ComponentKind::Add<LaserGame>("LaserGame");
  ComponentKind::Add<ToiletRun>("ToiletRun");
}

}  // namespace game

#include "board/BoardRoom.h"

#include "board/loops/BonusGameLoop.h"
#include "board/loops/Game3DLoop.h"
#include "board/loops/GameLoop.h"
#include "board/loops/InputModel.h"
#include "board/model/BoardTables.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/BlockModelManager.h"
#include "board/rows/RowGeneration.h"
#include "scene/Kinds.h"
#include "state/neighbours/RoundRules.h"

namespace game {

namespace {

class Rules : public RoundRules {
 public:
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

  engine::ComponentKind::Add<GameLoop>("GameLoop");
  engine::ComponentKind::Add<BonusGameLoop>("BonusGameLoop");
  engine::ComponentKind::Add<Game3DLoop>("Game3DLoop");
  engine::ComponentKind::Add<InputModel>("InputModel");
}

}  // namespace game

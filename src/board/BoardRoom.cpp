#include "board/BoardRoom.h"

#include "app/Resets.h"
#include "board/clears/Obstacles.h"
#include "board/fragments/Fragments.h"
#include "board/loops/BaseGameLoop.h"
#include "board/loops/InputModel.h"
#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/modes/ClassicRound.h"
#include "board/modes/MiniGame.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/BestScores.h"
#include "board/round/GuidePlan.h"
#include "board/round/PlayerGrades.h"
#include "board/round/RoundEnd.h"
#include "board/rows/GoldShare.h"
#include "board/rows/RowGeneration.h"
#include "board/tools/ToolChest.h"
#include "scene/Kinds.h"
#include "state/neighbours/RoundRules.h"

namespace game {

namespace {

void ForgetEverything() {
  CurrentBoard::Reset();
  Obstacles::ResetObstacles();
  BoardTables::ResetTables();
  RowGeneration::ResetRows();
  GoldShare::Reset();
}

class Rules : public RoundRules {
 public:
  engine::Task<> Load() override {
    BoardRoom::LoadTables();
    co_return;
  }
  int UnitScoreFor(int score) override { return BoardTables::UnitScoreFor(score); }
  BestScoreRules BestScores() override { return *bestScores; }
  int HistoryRoundCount() override { return gradePlan->RoundsInAverage(); }
  void GradePlayer() override { PlayerGrades::Grade(); }
  std::string TutorialVersion() override { return guidePlan->version; }
  bool ShouldShowGuide(int tip) override { return guidePlan->Explains(tip); }
  bool IsLastGuideStep(int step) override { return Tutorial::Get().IsLastStep(step); }
  bool HasScriptedRows() override { return RowGeneration::HasScriptedRows(); }
  int GuideStepOffset() override { return Tutorial::Get().StepOffset(); }
  bool IsLostRoundLeft() override { return RoundEnd::IsLostRoundLeft(); }
  void RecordFromHere() override {
    if (BaseGameLoop* loop = BaseGameLoop::Current()) loop->Steps().RecordFromHere();
  }
};

}  // namespace

void BoardRoom::LoadTables() {
  Resets::Add(&ForgetEverything);
  BoardTables::LoadTables();
  Fragments::LoadData();
  CurrentBoard::Reset();
  Obstacles::ResetObstacles();
}

void BoardRoom::Open() {
  static Rules rules;
  RoundRules::Register(&rules);
  ToolBox::Register(&ToolChest::Instance());

  engine::ComponentKind::Add<BikeGame, ClassicRound, FireGame, GlassGame, InputModel, LaserGame,
                             ToiletGame>();
}

}  // namespace game

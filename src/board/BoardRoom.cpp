#include "board/BoardRoom.h"

#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/Tutorial.h"
#include "board/rows/ReadyBlocksManager.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/RoundRules.h"

namespace game {

namespace {

class Rules : public RoundRules {
 public:
  int UnitScoreFor(int score) override { return BoardTables::UnitScoreFor(score); }
  bool IsLastGuideStep(int step) override { return Tutorial::Get().IsLastStep(step); }
  int GuideStepOffset() override { return Tutorial::Get().StepOffset(); }
  void RecordFromHere() override {
    RoundRecorder::Get().Init(&CurrentBoard::GetBoard(), PlayerProfile::CurScore());
    RoundRecorder::Get().AddReadyBlocks(ReadyBlocksManager::Instance().GetReadyBlocksData());
  }
};

}  // namespace

void BoardRoom::Open() {
  static Rules rules;
  RoundRules::Register(&rules);
}

}  // namespace game

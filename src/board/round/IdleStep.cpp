#include "board/round/IdleStep.h"

#include <algorithm>

#include "board/BoardModel.h"
#include "board/Requests.h"
#include "board/clears/ClearBlocksManager.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/GoalLevels.h"
#include "board/round/BlockModelManager.h"
#include "board/round/ClearTipManager.h"
#include "board/round/GuidedRound.h"
#include "board/round/IceStoneBlocksManager.h"
#include "board/round/StreamLightManager.h"
#include "buses/MessageQueue.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/LevelGame.h"

using engine::Task;

namespace game {

namespace {

constexpr int bigCombo = 3;  // from here on the mascot jumps

bool HasGuideAndWarning() { return !LevelGame::Get().IsPlaying() || LevelGame::Get().IsGuideVariant(); }

}  // namespace

Task<> IdleStep::DealWithCannotClear() {
  BlockModelManager& round = BlockModelManager::Instance();
  int slides = round.Slides();
  ClearTipManager::Instance().ResetClearTipTime();
  SpendFreeStep();
  CountCombo();
  if (!LevelGame::Get().IsPlaying())
    GameGlobals::CurGameStatus.StepScore = PlayerProfile::CurScore() - round.ScoreBeforeSlide();
  ShowLevelUp();
  if (HasGuideAndWarning()) {
    GuidedRound::BoardRests();
    Tell(GoOnWithGuide{});
  }
  round.ResetClearCombo();
  SaveData();
  BoardEffects::Current().RemoveClearSpecialEffGoldFaDianEff();

  co_await FreezeBlocks();
  if (HasGuideAndWarning()) {
    round.CountDanger();
    Tell(WarnOfTop{});
  }
  // Whoever has slid meanwhile keeps the combo of that slide.
  if (round.Slides() == slides) round.ResetClearCombo();
}

void IdleStep::SaveData() {
  PlayerProfile::SaveGameStatus();
  BoardModel::SaveBlocks(false);
  ManagerLocalData::SaveData();
  BoardModel::LogOccupancy();
}

// After a rescue the stack isn't refilled for some slides.
void IdleStep::SpendFreeStep() {
  int& left = GameGlobals::CurGameStatus.DWAD_REMAINING_STEP;
  if (left > 0 && BoardModel::StackHeight() > 0 && --left == 0)
    MessageQueue::PostAlone(BlocksMessage::RemoveReadyBgIceEff);
}

void IdleStep::CountCombo() {
  int combo = ClearBlocksManager::Instance().ClearCombo;
  GameStatus& status = GameGlobals::CurGameStatus;
  if (GameGlobals::IsMainGameScene()) status.ComboBySlide.AddSlide(combo > 0);
  if (combo <= 0) return;
  GoalLevels::Get().Journey().AddTotalCombo(combo);
  if (!GameGlobals::IsMainGameScene()) return;
  status.ComboNumber += combo;
  ++status.ComboBySlideNumber;
  status.HighComboNumber = std::max(status.HighComboNumber, combo);
  if (combo < bigCombo) return;
  BoardEffects::Current().ShowManEffByName("xingfen", combo);
  ++status.RoundCombosBiggerThanThree;
  PlayerProfile::AddRateLaugh();
  if (PlayerProfile::TakeRateTurn(PopupEntrance::laugh)) BoardScreen::Current().ShowRateDialog();
}

void IdleStep::ShowLevelUp() {
  BlockModelManager& round = BlockModelManager::Instance();
  int level = BoardModel::LevelForScore(PlayerProfile::CurScore());
  if (round.UserMoveLevel() >= level) return;
  round.UserMoveLevel(level);
  if (!GameGlobals::IsMiniGameScene() && !LevelGame::Get().IsPlaying())
    BoardEffects::Current().ShowLevelUpEff(level);
}

Task<> IdleStep::FreezeBlocks() {
  IceStoneBlocksManager& obstacles = IceStoneBlocksManager::Instance();
  if (GameGlobals::IsJourneyScene()) {
    co_await engine::Until([] { return GoalLevels::Get().IsLevelStartDialogClosed(); });
    GoalLevel& level = GoalLevels::Get().Journey();
    co_await obstacles.GenerateIceBlocks(level.GetIceBlockPosList());
    if (level.IsTheLastCollection()) StreamLightManager::Instance().StartShowStreamLight();
  } else if (!GameGlobals::IsMiniGameScene() && !LevelGame::Get().IsPlaying()) {
    co_await obstacles.GenerateIceStoneBlocks();
  }
}

}  // namespace game

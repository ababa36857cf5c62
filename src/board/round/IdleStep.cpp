#include "board/round/IdleStep.h"

#include <algorithm>

#include "board/Requests.h"
#include "board/clears/ClearBlocksManager.h"
#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/BoardScreen.h"
#include "board/round/BlockModelManager.h"
#include "board/round/ClearTipManager.h"
#include "board/round/GuidedRound.h"
#include "buses/MessageQueue.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/GoalLevel.h"
#include "state/neighbours/Journey.h"

using engine::Task;

namespace game {

namespace {
constexpr int bigCombo = 3;  // from here on the mascot jumps
}

Task<> IdleStep::DealWithCannotClear() {
  BlockModelManager& round = BlockModelManager::Instance();
  int slides = round.Slides();
  ClearTipManager::Instance().ResetClearTipTime();
  SpendFreeStep();
  CountCombo();
  if (GameMode::Current().CountsForPlayer())
    GameGlobals::Round.slideScore = PlayerProfile::CurScore() - round.ScoreBeforeSlide();
  ShowLevelUp();
  GuidedRound::BoardRests();
  Tell(GoOnWithGuide{});
  round.ResetClearCombo();
  SaveData();

  co_await GameMode::Current().Freeze();
  round.CountDanger();
  Tell(WarnOfTop{});
  // Whoever has slid meanwhile keeps the combo of that slide.
  if (round.Slides() == slides) round.ResetClearCombo();
}

void IdleStep::SaveData() {
  GameGlobals::Round.Store();
  CurrentBoard::SaveBlocks(false);
  ManagerLocalData::SaveData();
  CurrentBoard::LogOccupancy();
}

// After a rescue the stack isn't refilled for some slides.
void IdleStep::SpendFreeStep() {
  int& left = GameGlobals::Round.rescues.freeSlides;
  if (left > 0 && CurrentBoard::StackHeight() > 0 && --left == 0)
    MessageQueue::PostAlone(BlocksMessage::RemoveReadyBgIceEff);
}

void IdleStep::CountCombo() {
  int combo = ClearBlocksManager::Instance().ClearCombo;
  RoundStatus& status = GameGlobals::Round;
  bool countsForPlayer = GameMode::Current().CountsForPlayer();
  if (countsForPlayer) status.comboStreaks.AddSlide(combo > 0);
  if (combo <= 0) return;
  Journey::Get().Level().AddTotalCombo(combo);
  if (!countsForPlayer) return;
  status.combos.total += combo;
  ++status.combos.slides;
  status.combos.last = std::max(status.combos.last, combo);
  if (combo < bigCombo) return;
  BoardEffects::Current().ShowManEffByName("xingfen", combo);
  ++status.combos.large;
  PlayerProfile::AddRateLaugh();
  if (PlayerProfile::TakeRateTurn(PopupEntrance::laugh)) BoardScreen::Current().ShowRateDialog();
}

void IdleStep::ShowLevelUp() {
  BlockModelManager& round = BlockModelManager::Instance();
  int level = BoardTables::LevelForScore(PlayerProfile::CurScore());
  if (round.UserMoveLevel() >= level) return;
  round.UserMoveLevel(level);
  if (GameMode::Current().ShowsLevelUp()) BoardEffects::Current().ShowLevelUpEff(level);
}

}  // namespace game

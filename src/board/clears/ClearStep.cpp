#include "board/clears/ClearStep.h"

#include <algorithm>
#include <limits>

#include "board/Requests.h"
#include "board/clears/BoardClears.h"
#include "board/clears/Combo.h"
#include "board/loops/BaseGameLoop.h"
#include "board/model/PlayedRound.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/LineStrategy.h"
#include "board/round/Growth.h"
#include "board/round/GuidePlan.h"
#include "board/round/PlayerGrades.h"
#include "buses/Announce.h"
#include "state/Announcements.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/GoalLevel.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"
#include "state/scores/RoundScore.h"

using engine::Task;

namespace game {

namespace {

// Seconds from the clear to the new score, and to what cells are worth then.
constexpr double scoreDelay = 0.5;
constexpr double plainClearTime = 0.15;

Task<> ShowScoreLater(RoundSteps& steps) {
  co_await engine::Seconds(scoreDelay);
  steps.ReachLevel(true);
  RoundScore::Instance().ShowGain();
}

std::vector<engine::Vec2> StarsOf(const std::vector<Block>& specials) {
  std::vector<engine::Vec2> positions;
  for (const Block& block : specials)
    positions.push_back(BoardScreen::Current().GetSpecialStarPosition(block.pos));
  return positions;
}

// The guide gives the player time to see what is about to go.
double PauseBeforeClear() {
  if (PlayerProfile::IsInGuide()) return guidePlan->pause;
  PlayerProfile::NoteFirstClear();
  return 0;
}

// Each frozen block that was hit doubles the score.
int Doubled(int score, int frozen) {
  int64_t doubled = static_cast<int64_t>(score) << std::min(frozen, 30);
  return static_cast<int>(std::min<int64_t>(doubled, std::numeric_limits<int>::max() / 2));
}

// A player who has grown gets more for the same rows.
int Grown(int score) {
  int grown = static_cast<int>(static_cast<float>(score) * Growth::Setup().score.factor);
  LogHelper::Log("GrowthStrategy 获得的分数: ", score);
  LogHelper::Log("GrowthStrategy 乘完系数后的分数: ", grown);
  return grown;
}

void ShowCombo() {
  if (int combo = Combo::Instance().Count(); combo > 0) BoardEffects::Current().ShowComboEff(combo);
}

}  // namespace

// The hand feels each clear, unless it has just felt a special block.
void ClearStep::CountShake(RoundStatus& counts) const {
  if (!_effects.HasShaken()) ++counts.vibrations.clears;
}

Task<> ClearStep::ClearFullRows(BaseGameLoop& gameLoop) {
  gameLoop.EliminateStart();
  const GameMode& mode = GameMode::Current();
  PlayedRound round = PlayedRound::Current();
  rules::Worth worth{RoundScore::Instance().WorthOfCell(), round.specials.stoneWorth};
  rules::Clear clear = BoardClears::ClearFullRows(round, worth);
  if (!mode.CollectsIce()) BoardClears::ForgetThawedIce(clear.specials);
  int rows = static_cast<int>(clear.rows.size());
  Combo::Instance().AddRows(rows);
  mode.CountRows(rows);
  PlayerProfile::AddTotalRemoveLine(rows);
  std::vector<engine::Vec2> stars = StarsOf(clear.specials);

  BoardClears::GoldClear gold;
  co_await _effects.Play(clear.specials, gold);
  co_await engine::Seconds(PauseBeforeClear());

  Awaited end(ClearRows::wire);
  Post(ClearRows{clear.rows, _effects.HasShaken()});
  int score = clear.score + gold.score, frozen = clear.frozen + gold.frozen;
  ScoreForPlayer(gameLoop, round.counts, score, frozen);
  gameLoop.Run(_effects.CollectBlocks(clear.specials, stars));
  CountShake(round.counts);
  ScoreForGoal(gameLoop, score, frozen, rows);
  LineStrategy::Get().RowsCleared(clear.rows);
  co_await end.Arrival();

  LogHelper::Log("GameLoop clearEnd");
  gameLoop.EliminateEnd();
  Announce(RoundProgressed{RoundProgressed::By::ClearedRows});
  if (std::exchange(_isFirstClear, false)) {
    Reports::Get().CountEvent("remove_block_first");
    Reports::Get().BaseRecord();
  }
}

void ClearStep::ScoreForPlayer(BaseGameLoop& gameLoop, RoundStatus& counts, int score, int frozen) {
  if (!GameMode::Current().CountsForPlayer()) return;
  if (growthPlan->isOn) score = Grown(score);
  if (score > 0) {
    ShowCombo();
    counts.clearKinds.c += Combo::Instance().Count();
    BoardEffects::Current().ShowScoreEff(score, frozen);  // it shows the doubling itself
  }
  counts.specials.iceLayersBroken += frozen;
  RoundScore::Instance().AddScore(Doubled(score, frozen));
  gameLoop.Run(ShowScoreLater(gameLoop.Steps()));
}

// The level is won when the last has landed.
Task<> ClearStep::LetScoreFly(int score, int frozen) {
  ++_flyingScores;
  co_await Ask(FlyScore{score, frozen});
  --_flyingScores;
}

void ClearStep::ScoreForGoal(BaseGameLoop& gameLoop, int score, int frozen, int rows) {
  if (!GameMode::Current().CountsForGoal()) return;
  GoalLevel& level = *GameMode::Current().Goal();
  if (level.IsScoreGoal()) {
    score = Doubled(score, frozen);
    if (score > 0) {
      ShowCombo();
      gameLoop.Run(LetScoreFly(score, frozen));
    }
    level.AddScore(score);
    RoundScore::Instance().FollowLevel(level.Score());
  }
  level.AddClearedRows(rows);
}

Task<> ClearStep::ClearTopRow(BaseGameLoop& gameLoop) {
  PlayedRound round = PlayedRound::Current();
  CountShake(round.counts);
  gameLoop.EliminateStart();
  gameLoop.Run(Ask(ClearRows{BoardClears::ClearTopRow(round), _effects.HasShaken()}));
  co_await engine::Seconds(plainClearTime);
  gameLoop.EliminateEnd();
}

Task<> ClearStep::RemoveCells(std::vector<int> cells) {
  if (cells.empty()) co_return;
  PlayedRound round = PlayedRound::Current();
  CountShake(round.counts);
  BoardClears::RemoveCells(round, cells);
  if (BaseGameLoop* loop = BaseGameLoop::Current())
    loop->Run(Ask(ClearCells{std::move(cells), _effects.HasShaken()}));
  co_await engine::Seconds(plainClearTime);
}

void ClearStep::KeepFirstRoundClears(const RoundStatus& counts) {
  if (!PlayerProfile::IsFirstGame() || counts.slides != newPlayerPlan->FirstRoundSlides()) return;
  PlayerProfile::KeepFirstRoundClears(counts.clearingSlides);
  PlayerGrades::GradeNewPlayer();
}

}  // namespace game

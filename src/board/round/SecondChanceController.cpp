/*
 * Decides whether a lost round may go on, puts the offer to the player and sweeps the highest rows
 * away. In a replay the recorded step takes the place of the decision. Taking or refusing the
 * offer only records the answer; the rows go once SecondChance is called. The sweep has two
 * halves: BeginSweep picks the rows, counts the use and saves the result at once, then Sweep
 * removes the blocks over time. Everything rests on the rules that Init takes from the current
 * mode, so Init has to come first.
 */
#include "board/round/SecondChanceController.h"

#include <algorithm>

#include "app/Tools.h"
#include "base/Random.h"
#include "board/Requests.h"
#include "board/clears/ClearStep.h"
#include "board/loops/BaseGameLoop.h"
#include "board/model/CurrentBoard.h"
#include "board/model/PlayedRound.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
#include "board/round/SavedRound.h"
#include "host/PlatformBridge.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/GoalLevel.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"

using engine::Task;

namespace game {

namespace {

bool IsWithin(const std::vector<float>& band, float value) {
  // Both ends belong to the band. A list that has not exactly two entries holds no value, so
  // without a configured band there is no offer.
  return band.size() == 2 && band[0] <= value && value <= band[1];
}

// The score as a share of the best one; -1 without a best score.
float ShareOfBest(const PlayedRound::Player& player) {
  return player.bestScore <= 0 ? -1 : static_cast<float>(player.score) / static_cast<float>(player.bestScore);
}

}  // namespace

void SecondChanceController::Init() { _rules = GameMode::Current().SecondChance(); }

bool SecondChanceController::DecideOffer(const PlayedRound& round) {
  const SecondChanceRules::Offers& offers = _rules.offers;
  // Comes first, so the switch is logged, and a matching share stored, even when the limits below
  // then refuse the offer.
  if (!DecideSwitch()) return false;
  // A goal level keeps its own count of chances taken and measures nearness by its goal; other
  // rounds use the round's count and the best score. With most = 1, the first chance passes and
  // the second does not.
  if (GoalLevel* level = GameMode::Current().Goal())
    return !level->IsFirstSteps() && level->SecondChancesTaken() < offers.most &&
           IsWithin(offers.goals, level->ShareDone());
  return round.player.rounds > 0 && round.counts.secondChance.used < offers.most &&
         IsWithin(offers.scores, ShareOfBest(round.player));
}

// Players who take many or few video offers may have a switch of their own. The ratio that decided it once is
// kept.
bool SecondChanceController::DecideSwitch() const {
  double ratio = PlayerProfile::ShareForSecondChance();
  // A negative value means that no share has been stored yet, so today's share decides.
  if (ratio < 0) ratio = PlayerProfile::TakenVideoShare();
  LogHelper::LogFormat("rv_ctr_strategy likeAdRvCtr = {}", ratio);
  // The first fitting entry wins. The lower end is outside and the upper one inside: with 0.2 to
  // 0.5, a ratio of 0.2 doesn't fit and 0.5 does.
  auto own = std::ranges::find_if(_rules.takers.list, [&](const SecondChanceRules::Taker& taker) {
    return taker.share.size() == 2 && taker.share[0] < ratio && ratio <= taker.share[1];
  });
  bool hasOwn = own != _rules.takers.list.end(), isOn = hasOwn ? own->isOn : _rules.isOn;
  // Stored only when an entry fits; otherwise the share is worked out anew at the next decision.
  if (hasOwn) PlayerProfile::SetShareForSecondChance(static_cast<float>(ratio));
  LogHelper::LogFormat("rv_ctr_strategy OverWrite = {} CurSwitch = {}", hasOwn, isOn);
  return isOn;
}

Task<> SecondChanceController::Offer() {
  co_await Ask(TurnGrey{});
  PlayedRound round = PlayedRound::Current();
  if (round.isReplaying && RoundReplay::Get().IsSecondChanceTaken(round.step))
    co_return co_await Sweep(BeginSweep());
  // DecideOffer stands last because it may write to the profile; a replay or a missing video must
  // not get that far.
  bool isOffered = !round.isReplaying && Ads::Get().IsVideoReady() && DecideOffer(round);
  if (isOffered) {
    RoundStatus& status = round.counts;
    status.secondChance.isDue = status.secondChance.isShown = true;
    if (GoalLevel* level = GameMode::Current().Goal()) {
      level->SecondChanceOffered();
    } else {
      ++status.secondChance.offered;
      // Written again with each offer until a chance has been used, so it ends as the score at the
      // last offer before the first use.
      if (status.secondChance.used == 0) status.secondChance.scoreAtFirst = round.player.score;
    }
  }
  // Asked without an offer too: the screen then gets false, and the task still waits for its
  // answer.
  co_await Ask(OfferSecondChance{isOffered});
}

void SecondChanceController::TakeOffer() {
  PlayerProfile::ForgetRefusedVideos();
  // Only marks the offer as taken; no row goes before SecondChance.
  GameGlobals::Round.secondChance.isTaken = true;
  Reports& reports = Reports::Get();
  reports.ShouldShowRewardVideo(AdEntrance());
  reports.VideoOfferShown(offerName, true);
}

void SecondChanceController::RefuseOffer() {
  PlayerProfile::AddRefusedVideo();
  Reports::Get().VideoOfferShown(offerName, false);
}

std::string SecondChanceController::AdEntrance() const {
  return std::string(GameMode::Current().AdPrefix()) + "second_chance";
}

void SecondChanceController::SecondChance(engine::Answer over) {
  Rows rows = BeginSweep();
  // BeginSweep has already run by now, outside the loop's task, so the use is counted even when
  // there is no loop. The answer goes along as a parameter and lives in the coroutine's frame
  // until the sweep is done.
  if (BaseGameLoop* loop = BaseGameLoop::Current()) loop->Run(Sweep(std::move(rows), std::move(over)));
}

SecondChanceController::Rows SecondChanceController::BeginSweep() {
  PlayedRound round = PlayedRound::Current();
  if (GameMode::Current().CountsForPlayer())
    Reports::Get().RuleEvent("reward_entrance_show_maingame_continue_progress",
                             Tools::ToString(ShareOfBest(round.player)));
  BoardScreen::Current().RemoveAllBlockItemsGrayEff();
  Rows rows = RowsToClear();
  std::vector<int> cells;
  // The wave and the save want one flat list, while Sweep needs the rows apart.
  for (const std::vector<int>& row : rows) cells.insert(cells.end(), row.begin(), row.end());
  BoardScreen::Current().RollWave(cells);
  // Before SaveSwept, so that the counts saved with the board already include this chance.
  CountUse(round.counts);
  // Offer asks a replay about the same step number, so both must mean the same moment of the
  // round.
  RoundRecorder::Get().AddSecondChance(round.step);
  // He has paid for it with a video, behind which phones like to end games.
  if (!round.isReplaying) SavedRound::SaveSwept(cells);
  return rows;
}

void SecondChanceController::CountUse(RoundStatus& counts) {
  GoalLevel* level = GameMode::Current().Goal();
  if (!level) {
    ++counts.secondChance.used;
    return;
  }
  level->SecondChanceTaken();
  const SecondChanceRules::Fragments& fragments = _rules.relief.fragments;
  // With a chance of 0.3, a draw of 0.25 delays the fragments and one of 0.3 doesn't.
  if (engine::Random::Shared().Real() < fragments.chance) return level->DelayFragments(fragments.rowsLater);
  LogHelper::Log("AdjustFragmentCd DifficultyAfterRevive 未命中");
}

// The highest rows, but none that holds something the level still asks for.
SecondChanceController::Rows SecondChanceController::RowsToClear() const {
  Rows rows;
  // A negative number from the configuration would turn into a huge size_t; here it means no rows.
  size_t count = static_cast<size_t>(std::max(0, _rules.reward.rows));
  GoalLevel* level = GameMode::Current().Goal();
  for (int row = CurrentBoard::Rows() - 1; row >= 0 && rows.size() < count; --row) {
    std::vector<int> cells;
    bool hasGoal = false;
    for (int cell = row * Board::columns; cell < (row + 1) * Board::columns; ++cell) {
      const Block* block = CurrentBoard::GetBlockAt(cell);
      if (!block) continue;
      cells.push_back(cell);
      hasGoal |= level && level->IsItem(block->special);
    }
    // Skipped rows don't use up the number: if two rows are wanted and the second from the top
    // holds a goal item, the first and the third go. Fewer come back when the board runs out.
    if (!cells.empty() && !hasGoal) rows.push_back(std::move(cells));
  }
  return rows;
}

Task<> SecondChanceController::Sweep(Rows rows, engine::Answer /*over*/) {
  if (rows.empty()) co_return;
  co_await engine::Seconds(1);
  // From the top down, each removal finished before the next begins.
  for (const std::vector<int>& row : rows) co_await ClearStep::Instance().RemoveCells(row);
}

}  // namespace game

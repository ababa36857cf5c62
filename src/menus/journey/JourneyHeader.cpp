#include "menus/journey/JourneyHeader.h"

#include <fmt/format.h>

#include "base/Clock.h"
#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "board/round/LastItemLight.h"
#include "buses/Announce.h"
#include "menus/Announcements.h"
#include "modes/Announcements.h"
#include "modes/journey/InsertedRound.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/journey/JourneyReports.h"
#include "modes/journey/JourneyRequests.h"
#include "modes/journey/JourneyRound.h"
#include "motion/Tween.h"
#include "screen/board/BlockItem.h"
#include "screen/board/BlockLooks.h"
#include "screen/board/BlockViews.h"
#include "services/dialogs/DialogController.h"
#include "state/GameGlobals.h"
#include "state/neighbours/Reports.h"
#include "state/records/SpecialKind.h"

using namespace engine;

namespace game {

namespace {

constexpr int aboveTip = 5;  // its veil lies at 4
constexpr double beforeTip = 0.5;
constexpr float appearSeconds = 0.4f;

JourneyProgress& My() { return JourneyProgress::Instance(); }
JourneyRound& Round() { return JourneyRound::Instance(); }

}  // namespace

void JourneyHeader::Created() {
  TakeTreasuresFrom(fmt::format("journey/{}", My().CurJourneyId()));
  LevelHeader::Created();
  On<TargetAppears>(Owner(), [this] { ShowTarget(); });
  On<ShowJourneyWin>(Owner(),
                     [](const ShowJourneyWin&) { DialogController::Open("JourneySettlementDialog", "won"); });
  On<ShowJourneyResult>(
      Owner(), [](const ShowJourneyResult&) { DialogController::Open("JourneySettlementDialog", "lost"); });
}

void JourneyHeader::Destroyed() { TakeTreasuresFrom("item"); }

void JourneyHeader::ShowGoal(const PlayedLevel& level) {
  LevelHeader::ShowGoal(level);
  pad->SetSprite(fmt::format("journey/{}/pad", My().CurJourneyId()));
  const LevelGoal& goal = level.Goal();
  target->Owner().Hide();
  if (goal.condition == WinCondition::Score) target->ShowScore(goal.score);
  if (goal.condition == WinCondition::Line) target->ShowRows(goal.rows);
}

void JourneyHeader::ShowTarget() {
  if (Level().Goal().condition != WinCondition::Collection) target->Appear();
}

// --- buttons ---

bool JourneyHeader::Operate(std::string_view operation, std::string_view argument) {
  if (operation != "close_tip") return LevelHeader::Operate(operation, argument);
  CloseTips();
  return true;
}

void JourneyHeader::CloseTips() {
  collectTip->Hide();
  stoneTip->Hide();
}

void JourneyHeader::CountRound() {
  Reports& reports = Reports::Get();
  int seconds = static_cast<int>(Round().played.figures.seconds);
  for (CountedRounds rounds : {CountedRounds::AnyMode, CountedRounds::Journey}) {
    reports.RoundPlayed(rounds);
    reports.TimePlayed(rounds, seconds);
  }
}

void JourneyHeader::Leave() {
  CountRound();
  JourneyRound::ShowAd(JourneyAdMoment::LevelLeft, false, [] {
    LastItemLight::Instance().End();
    Round().played.End(LevelEnd::Quit);
    My().OpenMap("from_event_level");
  });
}

void JourneyHeader::Replay() {
  CountRound();
  JourneyRound::ShowAd(JourneyAdMoment::Replay, false, [self = Ref(this)] {
    if (self) self->GiveUp();
  });
}

void JourneyHeader::GiveUp() {
  Round().GivenUp();
  Announce(EnterJourneyLevel{My().CurLevel() - 1, true});
}

// --- hints ---

Task<> JourneyHeader::Explain() {
  GoalTips& known = Round().tips.Get();
  std::vector<int> stones = CurrentBoard::CellsOfKind(SpecialKind::Stone);
  if (Round().played.Goal().type == LevelType::Gem && !known.IsCollectShowed) {
    co_await Seconds(beforeTip);
    JourneyReports::Took(JourneyReports::Step::SawTip);
    known.IsCollectShowed = true;
    Round().tips.StoreAlways();
    co_await ShowTip(*collectTip, CellsToCollect());
  }
  if (stones.empty() || known.IsStoneShowed) co_return;
  co_await Seconds(beforeTip);
  known.IsStoneShowed = true;
  Round().tips.StoreAlways();
  co_await ShowTip(*stoneTip, std::move(stones));
}

Task<> JourneyHeader::ShowTip(Object& tip, std::vector<int> cells) {
  Lift(cells, aboveTip);
  tip.Show();
  co_await Until([shown = Ref<Object>(tip)] { return !shown || !shown->IsShown(); });
  Lift(cells, {});
}

void JourneyHeader::Lift(const std::vector<int>& cells, std::optional<int> order) {
  auto views = GameGlobals::PlayDialog<BlockViews>();
  for (int cell : cells)
    if (BlockItem* item = views ? views->GetBlockItemByPosIndex(cell) : nullptr) item->Owner().order = order;
}

// --- few moves ---

void SlidleHeader::Created() {
  JourneyHeader::Created();
  On<MovesChanged>(Owner(), [this](const MovesChanged& moves) { ShowMoves(moves.left); });
  On<GoalLanded>(Owner(), [this] { LetMovesAppear(); });
  On<GoalsAppear>(Owner(), [this] { LetMovesAppear(); });
}

void SlidleHeader::ShowGoal(const PlayedLevel& level) {
  JourneyHeader::ShowGoal(level);
  ShowMoves(InsertedRound::Instance().MovesLeft());
  moves->color.a = 0;
}

void SlidleHeader::ShowMoves(int left) { moves->Say(std::to_string(left)); }
void SlidleHeader::LetMovesAppear() { Start(Tween::FadeOnly(*moves, 1, appearSeconds)); }

Task<> SlidleHeader::Explain() {
  GoalTips& known = Round().tips.Get();
  if (!known.IsSlidleShowed) {
    co_await Seconds(beforeTip);
    known.IsSlidleShowed = true;
    Round().tips.StoreAlways();
    movesTip->FindBelow("text")->Get<engine::Label>()->SayWords(
        "140061", {{"0", std::to_string(InsertedRound::Instance().MovesLeft())}});
    co_await ShowTip(*movesTip, {});
  }
  co_await JourneyHeader::Explain();
}

void SlidleHeader::CloseTips() {
  JourneyHeader::CloseTips();
  movesTip->Hide();
}

void SlidleHeader::GiveUp() {
  LastItemLight::Instance().End();
  InsertedRound::GivenUp();
  Announce(EnterJourneyLevel{My().inserted.Current(), true});
}

}  // namespace game

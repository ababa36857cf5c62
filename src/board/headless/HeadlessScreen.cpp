#include "board/headless/HeadlessScreen.h"

#include <span>

#include "board/Requests.h"
#include "board/modes/GameMode.h"
#include "board/round/GuidedRound.h"
#include "board/round/SecondChanceController.h"
#include "buses/CommandQueue.h"
#include "state/GameGlobals.h"
#include "state/scores/ScoreRequests.h"

using engine::Answer;

namespace game {

namespace {

constexpr double clearTime = 0.12, obstacleTime = 0.2, recordedSlideTime = 0.5;  // seconds

engine::Task<> Hold(Answer /*answer*/, double seconds) { co_await engine::Seconds(seconds); }

engine::Task<> PushLater(Move move) {
  co_await engine::Seconds(recordedSlideTime);
  CommandQueue::Send<BlocksCommand>(BlocksCommand::BlocksMoveStart, move);
}

}  // namespace

template <class... Requests>
void HeadlessScreen::TakeTime(double seconds) {
  (On<Requests>(Owner(),
                [this, seconds](const Requests&, Answer answer) { Run(Hold(std::move(answer), seconds)); }),
   ...);
}

void HeadlessScreen::Started() {
  TakeTime<FallBlocks>(GameGlobals::FallDuration);
  TakeTime<RaiseBoard>(GameGlobals::RiseDuration);
  TakeTime<ClearRows, ClearCells>(clearTime);
  TakeTime<Freeze, TurnToStone>(obstacleTime);
  TakeTime<CutByBronze>(CutByBronze::seconds);
  On<PreviewGold>(Owner(), [this](const PreviewGold& gold, Answer answer) {
    Run(Hold(std::move(answer), SecondsOfGold(gold.cells.size())));
  });
  On<ClearByGold>(Owner(), [this](const ClearByGold& gold, Answer answer) {
    for (const std::vector<int>& cells : std::span(gold.cleared).subspan(gold.isPreviewed ? 1 : 0))
      Run(Hold(answer, SecondsOfGold(cells.size())));
  });
  auto decide = [this](const auto&, Choice choice) {
    if (takesGoldOffer && GameMode::Current().HasSpecials()) choice.Yes();
  };
  On<OfferGold>(Owner(), decide);
  On<OfferMoreGold>(Owner(), decide);
  On<OfferSecondChance>(Owner(), [this](const OfferSecondChance& offer, Answer answer) {
    if (offer.isOffered && takesSecondChance)
      SecondChanceController::Instance().SecondChance(std::move(answer));
  });
  // All others take no time.
  auto answer = [](const Message& request) { request.TakeAnswer(); };
  MessageQueue::Subscribe<BlocksMessage>(answer, &Owner());
  MessageQueue::Subscribe<EffectMessage>(answer, &Owner());
  MessageQueue::Subscribe<GameMessage>(answer, &Owner());
  On<ShowBestScoreGoal>(Owner(), [](const ShowBestScoreGoal&, Answer) {});
  On<ShowBeatenBest>(Owner(), [](const ShowBeatenBest&, Answer) {});

  CommandQueue::Send<GameCommand>(GameCommand::UIInitEnd);
  CommandQueue::Send<GameCommand>(GameCommand::BlockInitEnd);
}

bool HeadlessScreen::Push(const Move& move) {
  if (!GuidedRound::Takes(move)) return false;
  CommandQueue::Send<BlocksCommand>(BlocksCommand::BlocksMoveStart, move);
  return true;
}

void HeadlessScreen::RecordMove(const Move& move) { Run(PushLater(move)); }

}  // namespace game

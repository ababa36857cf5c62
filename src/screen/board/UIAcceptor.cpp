#include "screen/board/UIAcceptor.h"

#include "board/Requests.h"
#include "board/loops/RoundNow.h"
#include "scene/Object.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/ScoreEffects.h"
#include "services/dialogs/DialogController.h"

using engine::Answer;

namespace game {

GamePlayDialog& UIAcceptor::Board() const { return *Owner().Get<GamePlayDialog>(); }

void UIAcceptor::Started() {
  FollowSlide();
  FollowClears();
  FollowRound();
}

void UIAcceptor::FollowSlide() {
  On<ShowSlide>(Owner(), [this](const ShowSlide& slide, Answer) { Board().Move(slide.move); });
  On<FallBlocks>(Owner(), [this](const FallBlocks& fall, Answer answer) {
    Board().DownBlockItemsAnim(fall.falls, std::move(answer));
  });
  On<AddRow>(Owner(), [this](const AddRow& next, Answer) { Board().AddBlockItems(next.row); });
  On<RaiseBoard>(Owner(),
                 [this](const RaiseBoard&, Answer answer) { Board().BlocksRise(std::move(answer)); });
  On<WarnOfTop>(Owner(), [this](const WarnOfTop&) {
    // Unless the player has slid already: then the board is a step ahead of its views.
    if (RoundNow::IsIdle()) Board().ShowBoardAsItIs();
    Board().CheckDeadWarning();
  });
}

void UIAcceptor::FollowClears() {
  On<ClearRows>(Owner(), [this](const ClearRows& clear, Answer answer) {
    Board().ClearBlocksByLines(clear.rows, clear.hasShaken, std::move(answer));
  });
  On<ClearCells>(Owner(), [this](const ClearCells& clear, Answer answer) {
    Board().ClearBlocksByPos(clear.cells, clear.hasShaken, std::move(answer));
  });
  On<FlyScore>(Owner(), [this](const FlyScore& fly, Answer answer) {
    Owner().GetOrAdd<ScoreEffects>().ShowScore(fly.score, fly.frozen, std::move(answer));
  });
}

void UIAcceptor::FollowRound() {
  On<ShowSplash>(Owner(),
                 [this](const ShowSplash&, Answer answer) { Board().SplashAnimation(std::move(answer)); });
  On<ShowBoard>(Owner(), [this](const ShowBoard& round, Answer) {
    Board().StartGame(round.continued ? &*round.continued : nullptr);
  });
  On<TurnGrey>(Owner(),
               [this](const TurnGrey&, Answer answer) { Board().TurnBlocksGray(std::move(answer)); });
  On<OfferSecondChance>(Owner(), [](const OfferSecondChance& chance, Answer answer) {
    if (chance.isOffered) DialogController::Open("SecondChanceDialog", "", std::move(answer));
  });
  On<ShowLoss>(Owner(), [this](const ShowLoss&, Answer answer) { Board().TurnBoardGray(std::move(answer)); });
  On<ShowResult>(Owner(), [this](const ShowResult&) { Board().ShowGameOverDialog(); });
  On<AnnounceVibration>(Owner(), [](const AnnounceVibration&) { DialogController::ShowShakeNotice(); });
}

}  // namespace game

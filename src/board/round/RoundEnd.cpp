/*
 * Brings a round to its close and clears the way for the next. GameOver opens the result at once
 * or hands OpenResult to an ad as its continuation; OpenResult sends its reports, and FinishRound
 * then takes the result, wipes the saved round and counts it. GameRestart does its own counting
 * for a round that was given up, while GameOverRestart relies on FinishRound and drops the kept
 * result. These paths share the stored lost flag, the finished result and the profile's scores,
 * and ForgetRound changes the best score, so the order of calls matters.
 */
#include "board/round/RoundEnd.h"

#include <functional>
#include <optional>

#include "app/Lasting.h"
#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/LineStrategy.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/BestScores.h"
#include "board/round/PlayerGrades.h"
#include "board/round/PlayerTags.h"
#include "board/round/SavedRound.h"
#include "buses/MessageQueue.h"
#include "host/DeferredRuleEvents.h"
#include "host/PlatformBridge.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/records/InterAdsConfig.h"
#include "state/scores/RoundScore.h"
#include "state/store/StoredValue.h"

using engine::Json;

namespace game {

namespace {

// 1 from SaveLostRound until ForgetRound.
constexpr Stored<int> isLost{"GAME_OVER_NOT_COMPLETED", Belongs::ToMainGame};
constexpr Stored<int> hasSeenMiniGames{"have_pop_mini_game_list", Belongs::ToMainGame};

void TellScreen(std::string_view event) { MessageQueue::Post<GameMessage>(event); }

// The count already includes the round that ends, since StartGame raises it at the beginning. A
// fourth round, or a sixth, reports nothing.
void ReportRoundOfSession() {
  switch (GameGlobals::SessionRoundCount) {
    case 1:
      return Reports::Get().RuleEvent("round_1st_over");
    case 2:
      return Reports::Get().RuleEvent("round_2nd_over");
    case 3:
      return Reports::Get().RuleEvent("round_3rd_over");
    case 5:
      return Reports::Get().RuleEvent("round_5th_over");
    default:
      return;
  }
}

// Empty until FinishRound fills it; GameOverRestart empties it again.
std::optional<RoundResult>& Finished() { return Lasting<std::optional<RoundResult>>(); }

// Players may be given the bests of the day, the week, ... to beat.
bool HasGoals() { return bestScores->isOn; }

// With goals, a beaten period is enough for isBest, even if the all-time best still stands.
RoundResult AsItStands() {
  RoundResult result{.score = PlayerProfile::CurScore(), .lastBest = PlayerProfile::BestScore()};
  if (HasGoals()) result.beaten = RoundScore::Instance().BeatenPeriod();
  result.isBest = HasGoals() ? result.beaten != BestScoreType::None : PlayerProfile::IsNewBest();
  return result;
}

// Whoever has left the mini games' list for this round is reported once.
void ReportMiniGameList() {
  if (hasSeenMiniGames.Get() == 1) {
    Reports::Get().RuleEvent("mg_quit_enter_main_roundover");
    hasSeenMiniGames.Set(0);
  }
  Ads::Get().RoundIsOver();
}

// Shows the dialog, after an ad when one may come and is there.
void ShowAfterAd(const Ads::Permission& permission, std::string_view entrance, AdPlace place,
                 RoundStatus& round, std::function<void()> show) {
  // Each way out hands on or calls `show` exactly once: without permission, without a ready ad, or
  // through PlayAd.
  Reports& reports = Reports::Get();
  if (!permission.isAllowed) {
    reports.CountEvent("Should_Not_Show_Interstitial_Ad");
    return show();
  }
  reports.ShouldShowInterstitial(entrance);
  if (!Ads::Get().IsAdReady()) return show();
  // Set before the ad plays: GameOver goes straight to the result when isShown is true.
  round.ad.isReady = round.ad.isShown = true;
  SavedRound::SaveCounts();  // whoever leaves the game in the ad has seen it
  reports.CountEvent("Ready_Show_Interstitial_Ad");
  Ads::Get().PlayAd(place, std::move(show));
}

}  // namespace

// The flag goes up after the board is saved, so it doesn't announce a round that has yet to be
// written.
void RoundEnd::SaveLostRound(const RoundStatus& round) {
  SavedRound::Save(true);
  isLost.Set(1);
  round.Store();
}

// FinishRound reports and lowers this. GameRestart doesn't, so the mark then waits for a later
// round.
void RoundEnd::MiniGamesSeen() { hasSeenMiniGames.Set(1); }

bool RoundEnd::IsLostRoundLeft() { return isLost.Get() == 1; }

void RoundEnd::GameOver(RoundStatus& round) {
  // Has to come before OpenResult, whose GradePlayer ends the first game.
  if (PlayerProfile::IsFirstGame()) {
    Reports::Get().TopicEvent("topic-8gaavye75", "tutorial_round_end");
    PlatformBridge::SetCustomUserPropertyDouble("first_round_steps", round.slides);
  }
  Journey::Get().CloseWhenOver();
  GameGlobals::HasRoundEnded = true;
  // ConsumeRateSkipAdTime isn't called when the round's ad was already shown, so nothing is
  // consumed for it.
  if (round.ad.isShown || PlayerProfile::ConsumeRateSkipAdTime()) {
    OpenResult(round);
  } else {
    // The continuation holds `round` by reference: it must outlive the ad.
    ShowAfterAd(Ads::Get().TakeAdTurn(InterAdEntrance::RoundOver), "RoundOver", AdPlace::RoundOver, round,
                [&round] { OpenResult(round); });
  }
  round.Store();
}

void RoundEnd::OpenResult(RoundStatus& round) {
  ReportRoundOfSession();
  PlayerTags::ReportRound(round);
  LineStrategy::Get().GameOver();
  FinishRound(round);
  Tell(ShowResult{});
}

// AsItStands runs even when a finished result exists, because value_or evaluates its argument
// first. It must stay free of side effects.
RoundResult RoundEnd::Result() { return Finished().value_or(AsItStands()); }

// The last slide may have beaten a best, too late for the board to celebrate it. And the result is taken
// before it is recorded: afterwards its score is the best already.
void RoundEnd::FinishRound(const RoundStatus& round) {
  // Comes before AsItStands, which reads the beaten period.
  if (HasGoals()) RoundScore::Instance().TakeBeatenBest();
  RoundResult result = AsItStands();
  Finished() = result;
  ReportMiniGameList();
  ForgetRound();
  PlayerProfile::AddHistoryScore();
  RecordResult();
  MiniGames::Get().ScoreReached(result.score);
  // Asks the result taken above, because ForgetRound has raised the profile's best since.
  if (result.isBest) PlayerProfile::AddRateNewBest();
  GradePlayer();
  DeferredRuleEvents::Instance().SendAll();
  round.Store();
  ManagerLocalData::SaveData();
}

// The caller brings the permission here, and nothing is counted or forgotten.
void RoundEnd::JourneyGameOver(const Ads::Permission& ad) {
  ShowAfterAd(ad, "LevelEnd", AdPlace::JourneyLevelFailed, GameGlobals::Round,
              [] { Tell(ShowJourneyResult{}); });
}

void RoundEnd::GameRestart(const RoundStatus& round) {
  bestScores.Refresh();
  TellScreen(GameMessage::RefreshScoreType);
  ReportRoundOfSession();
  PlayerProfile::AddHistoryScore();
  ForgetRound();
  if (PlayerProfile::IsFirstGame())
    PlatformBridge::SetCustomUserPropertyDouble("first_round_steps", round.slides);
  // Ends the first game, so the first game's property has to be sent before this.
  GradePlayer();
  RecordResult();
  TellScreen(GameMessage::GameRestartEnd);
}

// Both callers run ForgetRound first, so the best score is already raised when the streak is
// updated.
void RoundEnd::RecordResult() {
  RoundScore& scores = RoundScore::Instance();
  scores.CountRound();
  PlayerProfile::CountRound();
  Reports::Get().RoundState();
  PlayerProfile::UpdateBestScoreStreak(scores.IsAllTimeBest());
}

// EndFirstGame stands last, since IsFirstGame decides whether a new player's grade is given.
void RoundEnd::GradePlayer() {
  PlayerGrades::Grade();
  if (PlayerProfile::IsFirstGame()) PlayerGrades::GradeNewPlayer(true);
  PlayerProfile::EndFirstGame();
}

void RoundEnd::GameOverRestart() {
  bestScores.Refresh();
  TellScreen(GameMessage::RefreshScoreType);
  GameGlobals::IsReplaying = false;
  // From here on Result describes the running round again.
  Finished().reset();
  ForgetRound();
  TellScreen(GameMessage::GameOverRestartEnd);
}

// Whoever needs the earlier best must read it before this call.
void RoundEnd::ForgetRound() {
  PlayerProfile::RaiseBestScore(PlayerProfile::CurScore());
  isLost.Set(0);
  SavedRound::Clear();
  if (!PlayerProfile::IsInGuide()) return;
  // The lessons' slides need their own rows.
  PlayerProfile::BeginGuideAnew();
  Tutorial::Get().BeginAnew();
}

}  // namespace game

#include "board/round/RoundEnd.h"

#include <functional>
#include <optional>

#include "app/Lasting.h"
#include "board/BoardModel.h"
#include "board/Requests.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/GoalLevels.h"
#include "board/neighbours/LineStrategy.h"
#include "board/neighbours/MiniGames.h"
#include "board/neighbours/RoundAds.h"
#include "board/neighbours/RoundReports.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/PlayerTags.h"
#include "board/round/SavedRound.h"
#include "buses/MessageQueue.h"
#include "host/PlatformBridge.h"
#include "host/VTAsyncEventManger.h"
#include "host/beans/BestScore.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/scores/ScoreManager.h"

using engine::Json;

namespace game {

namespace {

constexpr std::string_view notCompletedKey = "GAME_OVER_NOT_COMPLETED",
                           miniGameListShownKey = "have_pop_mini_game_list";
constexpr int passedMiniGame = 5;

void Announce(std::string_view event) { MessageQueue::Post<GameMessage>(event); }

void ReportRoundOfSession() {
  switch (GameGlobals::SessionRoundCount) {
    case 1:
      return PlatformBridge::LogVantorEvent("round_1st_over");
    case 2:
      return PlatformBridge::LogVantorEvent("round_2nd_over");
    case 3:
      return PlatformBridge::LogVantorEvent("round_3rd_over");
    case 5:
      return PlatformBridge::LogVantorEvent("round_5th_over");
    default:
      return;
  }
}

std::optional<RoundResult>& Finished() { return Lasting<std::optional<RoundResult>>(); }

// Players may be given the bests of the day, the week, ... to beat.
bool HasGoals() { return VantorConfig::Instance().GetBestScoreStrategy()->Switch; }

RoundResult AsItStands() {
  RoundResult result{.score = PlayerProfile::CurScore(), .lastBest = PlayerProfile::BestScore()};
  result.isBest = HasGoals() ? PlayerProfile::HasAchievedBest() : PlayerProfile::IsNewBest();
  if (result.isBest && HasGoals()) result.beaten = ScoreManager::Instance().GetCurAchieveBestScoreType();
  return result;
}

// Whoever has left the mini games' list for this round is reported once.
void ReportMiniGameList() {
  if (ManagerLocalData::GetIntData(miniGameListShownKey) == 1) {
    PlatformBridge::LogVantorEvent("mg_quit_enter_main_roundover");
    ManagerLocalData::SetIntData(miniGameListShownKey, 0);
  }
  ManagerLocalData::SetIntData("HAVE_LOG_BANNER_REFRESH", 0);
}

// Shows the dialog, after an ad when one may come and is there.
void ShowAfterAd(const RoundAds::Permission& permission, std::string_view entrance, std::string_view source,
                 void (RoundAds::*play)(std::function<void()>), std::function<void()> show) {
  RoundReports& reports = RoundReports::Get();
  if (!permission.isAllowed) {
    reports.HostEvent(
        "Should_Not_Show_Interstitial_Ad",
        Json::Object({{"Entrance", entrance}, {"Reason", permission.reason}, {"Source", source}}));
    return show();
  }
  reports.ShouldShowInterstitial(entrance);
  if (!RoundAds::Get().HaveInterstitialAd()) return show();
  GameGlobals::CurGameStatus.interstitialReady = GameGlobals::CurGameStatus.interstitialShow = true;
  reports.HostEvent("Ready_Show_Interstitial_Ad", Json::Object({{"Entrance", entrance}}));
  (RoundAds::Get().*play)(std::move(show));
}

}  // namespace

void RoundEnd::SaveLostRound() {
  BoardModel::SaveBlocks(true);
  ManagerLocalData::SetIntData(notCompletedKey, 1);
  PlayerProfile::SaveGameStatus();
}

void RoundEnd::GameOver() {
  if (PlayerProfile::IsFirstGame()) {
    PlatformBridge::LogVantorTopicEvent("topic-8gaavye75", "tutorial_round_end");
    PlatformBridge::SetCustomUserPropertyDouble("first_round_steps", GameGlobals::CurGameStatus.SlideNumber);
  }
  GoalLevels::Get().CheckJourneyTime();
  GameGlobals::HasRoundEnded = true;
  if (PlayerProfile::ConsumeRateSkipAdTime()) {
    LogHelper::Log("No ad: the player is soon asked for a rating");
    ReallyShowGameOverDialog();
  } else {
    ShowGameOverAd();
  }
  PlayerProfile::SaveGameStatus();
}

void RoundEnd::ShowGameOverAd() {
  ShowAfterAd(RoundAds::Get().ShouldShowRoundOverAd(), "RoundOver", "main_game", &RoundAds::PlayRoundOverAd,
              &RoundEnd::ReallyShowGameOverDialog);
}

void RoundEnd::ReallyShowGameOverDialog() {
  ReportRoundOfSession();
  PlayerTags::ReportRound();
  LineStrategy::Get().GameOver();
  if (!HasResultOfItsOwn()) FinishRound();
  Tell(ShowResult{});
}

bool RoundEnd::HasResultOfItsOwn() { return !GameMode::Current().CountsForPlayer(); }

RoundResult RoundEnd::Result() { return Finished().value_or(AsItStands()); }

// The last slide may have beaten a best, too late for the board to celebrate it. And the result is taken
// before it is recorded: afterwards its score is the best already.
void RoundEnd::FinishRound() {
  if (HasGoals()) ScoreManager::Instance().UpdateBestScoreStatus();
  RoundResult result = AsItStands();
  Finished() = result;
  ReportMiniGameList();
  ClearBlocksData();
  PlayerProfile::AddHistoryScore();
  RecordResult();
  if (result.isBest) PlayerProfile::AddRateNewBest();
  GradePlayer();
  VTAsyncEventManger::Instance().SendRecordedEventToVT();
  PlayerProfile::SaveGameStatus();
  ManagerLocalData::SaveData();
}

void RoundEnd::JourneyGameOver() {
  ShowAfterAd(RoundAds::Get().ShouldShowLevelEndAd(), "LevelEnd", "events", &RoundAds::PlayLevelEndAd,
              [] { Tell(ShowJourneyResult{}); });
}

void RoundEnd::GameWin() {
  ManagerLocalData::SetInt("mini_game_status" + MiniGames::Get().CurMiniGameType(), passedMiniGame);
}

void RoundEnd::GameRestart() {
  VantorConfig::Instance().UpdateBestScoreStrategy();
  Announce(GameMessage::RefreshScoreType);
  ReportRoundOfSession();
  PlayerProfile::AddHistoryScore();
  ++GameGlobals::SessionRoundCount;
  ClearBlocksData();
  if (PlayerProfile::IsFirstGame())
    PlatformBridge::SetCustomUserPropertyDouble("first_round_steps", GameGlobals::CurGameStatus.SlideNumber);
  GradePlayer();
  RecordResult();
  Announce(GameMessage::GameRestartEnd);
}

void RoundEnd::RecordResult() {
  ScoreManager::Instance().BeatBestScore();
  RoundReports::Get().UserState();
  PlayerProfile::UpdateBestScoreStreak();
}

void RoundEnd::GradePlayer() {
  VantorConfig& config = VantorConfig::Instance();
  config.SetAudienceAbilityGrade();
  if (PlayerProfile::IsFirstGame()) config.SetNewUserAudienceAbilityGrade(true);
  PlayerProfile::EndFirstGame();
}

void RoundEnd::GameOverRestart() {
  VantorConfig::Instance().UpdateBestScoreStrategy();
  Announce(GameMessage::RefreshScoreType);
  GameGlobals::IsReplaying = false;
  Finished().reset();
  PlatformBridge::LogVantorEvent("round_start");
  ++GameGlobals::SessionRoundCount;
  ClearBlocksData();
  Announce(GameMessage::GameOverRestartEnd);
}

void RoundEnd::ClearBlocksData() {
  PlayerProfile::RaiseBestScore(PlayerProfile::CurScore());
  ManagerLocalData::SetIntData(notCompletedKey, 0);
  SavedRound::Clear();
  if (!PlayerProfile::IsInGuide()) return;
  // The lessons' slides need their own rows.
  PlayerProfile::BeginGuideAnew();
  Tutorial::Get().BeginAnew();
}

}  // namespace game

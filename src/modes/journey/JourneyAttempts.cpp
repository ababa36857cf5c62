#include <algorithm>

#include "app/Tools.h"
#include "base/Log.h"
#include "board/round/AdBreak.h"
#include "board/round/StreamLightManager.h"
#include "buses/Announce.h"
#include "host/PlatformBridge.h"
#include "host/neighbours/Screens.h"
#include "host/topics/JourneyVantorConfig.h"
#include "host/topics/VantorConfig.h"
#include "modes/Announcements.h"
#include "modes/journey/JourneyModel.h"
#include "modes/journey/JourneyReports.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Collections.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/scores/ScoreManager.h"

using engine::Json;

namespace game {

namespace {

constexpr std::string_view skipOffer = "Journey_Skip", levelStart = "LevelStartDialog",
                           miniGameResult = "MiniGameScoreDialog";

AdPlace PlaceOf(eJourneyInterstitalEntrance entrance, bool isWon) {
  if (entrance == eJourneyInterstitalEntrance::LevelQuit) return AdPlace::JourneyLevelLeft;
  if (entrance == eJourneyInterstitalEntrance::Replay) return AdPlace::JourneyLevelReplay;
  return isWon ? AdPlace::JourneyLevelPassed : AdPlace::JourneyLevelFailed;
}

MiniGameType GameOf(const JourneyMultiGameLevelData& level) {
  if (level.MiniGameType == "laser") return MiniGameType::Laser;
  if (level.MiniGameType == "save_car") return MiniGameType::SaveCar;
  return level.MiniGameType == "firefighting" ? MiniGameType::FireFighting : MiniGameType::Wc;
}

}  // namespace

void JourneyModel::ShowAd(eJourneyInterstitalEntrance entrance, bool isWon, std::function<void()> over) {
  auto [isAllowed, reason] = VantorConfig::Instance().TakeInterstitialTurn(entrance, isWon);
  AdBreak::Before({isAllowed, reason}, PlaceOf(entrance, isWon), "events", std::move(over));
}

// --- a level of the journey's own ---

bool JourneyModel::BeginLevel(int index, bool isReplay) {
  const JourneyMapDataItem* level = Levels().At(index);
  if (!level) engine::Log::Error("data_level 配置表 有问题");
  std::optional<LevelGoal> goal = level ? PlayedJourneyLevel::GoalOf(*level) : std::nullopt;
  if (!goal) return false;
  _isInInserted = false;
  GoalLevel::Choose("Journey");
  ScoreManager::Instance().InitUnitBlockScoreInJourney();
  played.Begin(std::move(*goal), _entered != _level, isReplay);
  _entered.Set(_level);
  if (level->mapDataAbove && level->mapDataBelow)
    played.QueueRows(*level->mapDataAbove, *level->mapDataBelow);
  CountStart();
  return true;
}

void JourneyModel::CountStart() {
  if (_hasPlayedToday == 0) {
    _hasPlayedToday.Set(1);
    _daysPlayed.Add(1);
  }
  _idleStarts.Set(0);
  _quietStarts.Set(0);
  std::vector<int>& active = _active.Get();
  if (std::ranges::count(active, CurJourneyId()) == 0) {
    active.push_back(CurJourneyId());
    _active.StoreAlways();
  }
  PlayerProfile::AddJourneyLevelCount();
  _starts.Add(1);
  ManagerLocalData::SaveData();

  Reports& reports = Reports::Get();
  JourneyReports::Tell("Event_Level_Start",
                       Json::Object({{"StartTimes", _starts.Get()},
                                     {"LevelMode", "regular"},
                                     {"LevelTargetType", played.TypeName()},
                                     {"AudienceAbilityGrade", PlayerProfile::AudienceAbilityGrade()},
                                     {"FuuuScriptID", played.Script()}}),
                       _level);
  if (_level == 1) ReportStep(JourneyStep::EnteredLevel1);
  if (_level == 2) ReportStep(JourneyStep::EnteredLevel2);
  if (PlayerProfile::IsFirstStartJourneyLevel()) {
    if (CurJourneyId() == 1) PlatformBridge::SetCustomUserPropertyLevel("journey_chapter1_levels", _level);
    if (CurJourneyId() == 2) PlatformBridge::SetCustomUserPropertyLevel("journey_chapter2_levels", _level);
    PlayerProfile::SetFirstStartJourneyLevel(false);
    PlatformBridge::SetCustomUserPropertyLevel("journey_sum_pass_levels", _won);
  }
  if (IsFirstLevel()) reports.RuleEvent("journey_1st_level_start");
  reports.RuleEvent("journey_level_start");
}

void JourneyModel::LevelWon() {
  StreamLightManager::Instance().StopShowStreamLight();
  played.End(LevelEnd::Win);
  ReportRound(true);
  if (_level == 1) ReportStep(JourneyStep::PassedLevel1);
  if (_level == 2) ReportStep(JourneyStep::PassedLevel2);
  if (IsFirstLevel()) Reports::Get().RuleEvent("journey_1st_level_win");
  if (int gift = GiftOf(_level)) Collections::Get().Collect(gift);
  _won.Add(1);
  _starts.Set(0);
  hardness.Won();
  GoOn();
  ManagerLocalData::SaveData();
}

void JourneyModel::GoOn() {
  inserted.Passed(_level);
  _level.Add(1);
  PlayerProfile::SetFirstStartJourneyLevel(true);
  if (_level <= Levels().Count()) return;
  Close(true);
  int chapter = std::min(CurJourneyId(), 3);
  if (chapter < 3 || calendar.OpenedCount() == 3)
    Reports::Get().RuleEvent(fmt::format("journey_chapter{}_levels_complete", chapter));
}

void JourneyModel::LevelLost() {
  StreamLightManager::Instance().StopShowStreamLight();
  played.End(LevelEnd::Fail);
  ReportRound(false);
  hardness.Lost();
}

void JourneyModel::LevelGivenUp() {
  StreamLightManager::Instance().StopShowStreamLight();
  played.End(LevelEnd::Replay);
  Reports::Get().RuleEvent("journey_level_fail");
  hardness.Lost();
}

void JourneyModel::ReportRound(bool isWon) const {
  Reports& reports = Reports::Get();
  std::string seconds = Tools::ToString(played.figures.seconds),
              slides = std::to_string(played.figures.slides);
  reports.RuleEvent(isWon ? "journey_level_win" : "journey_level_fail");
  reports.RuleEvent("journey_total_time_per_round", seconds);
  reports.RuleEvent("journey_total_slide_per_round", slides);
  if (!isWon) return;
  reports.RuleEvent("journey_level_pass_time", seconds);
  reports.RuleEvent("journey_level_pass_step", slides);
}

// --- an inserted level ---

void JourneyModel::PlayInserted(int id) {
  inserted.Choose(id);
  const JourneyMultiGameLevelData* level = inserted.Find(id);
  if (!level) return;
  _isInInserted = true;
  inserted.Begin();
  if (!inserted.IsMiniGame(id)) return AssetBundles::Get().EnterScene("SlidleScene");
  MiniGames::Get().Enter(GameOf(*level));
}

void JourneyModel::ShowInsertedStart() {
  const JourneyMultiGameLevelData* level = inserted.Find(inserted.Current());
  if (std::exchange(_isStartKnown, false) || !level) return;
  Screens::Get().Open(
      levelStart, fmt::format("{} {}", MiniGames::Get().NameId(GameOf(*level)), level->MiniGameDifficulty));
}

bool JourneyModel::IsLevelStartDialogClosed() { return isGoalShown && !Screens::Get().IsOpen(levelStart); }

void JourneyModel::ShowInsertedResult(bool isWin, int secondsLeft) {
  ShowAd(eJourneyInterstitalEntrance::LevelEnd, isWin, [isWin, secondsLeft] {
    Screens::Get().Open(miniGameResult, fmt::format("{} {}", isWin ? "won" : "lost", secondsLeft));
  });
}

bool JourneyModel::BeginInserted(bool isReplay) {
  const JourneyMultiGameLevelData* level = inserted.Find(inserted.Current());
  if (!level) {
    engine::Log::Error("SlidleLevelDataConfig is null");
    return false;
  }
  GoalLevel::Choose("Journey");
  ScoreManager::Instance().InitUnitBlockScoreInJourney();
  _movesLeft = level->Moves;
  played.Begin({.items = LevelGoal::ReadItems(level->Target)}, false, isReplay);
  played.QueueRows(level->MapAbove, "");
  PlayerProfile::AddJourneyLevelCount();
  InsertedStarted();
  Reports::Get().RuleEvent("journey_level_start_slidle");
  return true;
}

void JourneyModel::SpendMove() { Announce(MovesChanged{--_movesLeft}); }

void JourneyModel::InsertedStarted() {
  inserted.CountAttempt();
  const JourneyMultiGameLevelData* level = inserted.Find(inserted.Current());
  JourneyReports::Tell("Event_Level_Start",
                       Json::Object({{"StartTimes", inserted.Attempts()},
                                     {"LevelMode", level ? level->GameType : "slidle"},
                                     {"AudienceAbilityGrade", PlayerProfile::AudienceAbilityGrade()}}),
                       level ? level->LevelId : 0);
}

void JourneyModel::InsertedWon() {
  bool isMiniGame = inserted.IsMiniGame(inserted.Current());
  inserted.SetState(inserted.Current(), InsertedLevels::State::Won);
  Reports::Get().RuleEvent(isMiniGame ? "journey_level_win_minigame" : "journey_level_win_slidle");
  ReportInserted(LevelEnd::Win);
  ManagerLocalData::SaveData();
}

void JourneyModel::InsertedLost() {
  inserted.CountFailure();
  ReportInserted(LevelEnd::Fail);
}

void JourneyModel::InsertedLeft() { ReportInserted(LevelEnd::Quit); }

void JourneyModel::InsertedGivenUp() {
  ReportInserted(LevelEnd::Replay);
  inserted.CountFailure();
  Reports::Get().RuleEvent("journey_level_fail");
}

void JourneyModel::Skip(int id) {
  inserted.SetState(id, InsertedLevels::State::Skipped);
  bool isMiniGame = inserted.IsMiniGame(inserted.Current());
  Reports::Get().RuleEvent(isMiniGame ? "journey_level_skip_minigame" : "journey_level_skip_slidle",
                           std::to_string(inserted.Attempts()));
  ReportInserted(LevelEnd::Skip);
  ManagerLocalData::SaveData();
}

void JourneyModel::ReportInserted(LevelEnd end) {
  if (!inserted.IsMiniGame(inserted.Current())) return played.End(end);
  const JourneyMultiGameLevelData* level = inserted.Find(inserted.Current());
  JourneyReports::Tell(NameOf(end),
                       Json::Object({{"Eliminate", GameGlobals::MiniGameClearedLines},
                                     {"AudienceAbilityGrade", PlayerProfile::AudienceAbilityGrade()},
                                     {"Steps", GameGlobals::MiniGameSlideCount},
                                     {"PlayTimes", inserted.Attempts()},
                                     {"LevelMode", level->GameType}}),
                       level->LevelId);
}

int JourneyModel::InsertedDifficulty() {
  const JourneyMultiGameLevelData* level = inserted.Find(inserted.Current());
  return level ? std::max(1, level->MiniGameDifficulty) : 1;
}

void JourneyModel::ShowAdWhenLeaving(bool isWin, std::function<void()> over) {
  ShowAd(eJourneyInterstitalEntrance::LevelQuit, isWin, std::move(over));
}
void JourneyModel::ShowAdBeforeReplay(std::function<void()> over) {
  ShowAd(eJourneyInterstitalEntrance::Replay, false, std::move(over));
}

// --- skipping it ---

bool JourneyModel::SkipNeedsVideo() {
  return JourneyVantorConfig::Instance()
      .JourneyMultiGamePlayStrategy()
      ->GeneralPlayStrategy.RewardVideoToSkip;
}

bool JourneyModel::MaySkipInserted(int id) {
  return inserted.MaySkip(id < 0 ? inserted.Current() : id) &&
         (!SkipNeedsVideo() || Ads::Get().IsVideoReady());
}

void JourneyModel::SkipOffered(bool isTaken) {
  if (SkipNeedsVideo()) Reports::Get().VideoOfferShown(skipOffer, isTaken);
}

void JourneyModel::PlaySkipVideo(std::string_view entrance, std::function<void()> rewarded,
                                 std::function<void()> failed) {
  PlayerProfile::ResetNotClickRvTimes();
  Reports::Get().ShouldShowRewardVideo(entrance);
  SkipOffered(true);
  bool isReady = Ads::Get().IsVideoReady();
  Reports::Get().AdEvent(isReady ? "Ready_Show_Reward_Video" : "Not_Ready_Show_Reward",
                         Json::Object({{"Entrance", entrance}}));
  if (isReady) {
    Ads::Get().PlayVideo(VideoReward::JourneySkip, std::move(rewarded), std::move(failed));
  } else if (failed) {
    failed();
  }
}

}  // namespace game

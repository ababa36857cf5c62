#include "screen/guide/BoardGuide.h"

#include "base/Clock.h"
#include "board/neighbours/GoalLevels.h"
#include "board/neighbours/RoundReports.h"
#include "board/round/IdleStep.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "host/topics/VantorConfig.h"
#include "scene/Object.h"
#include "screen/effects/EffectStage.h"
#include "screen/guide/GuideEffects.h"
#include "screen/guide/scripts/TutorialScriptFactory.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"

namespace game {

GuideEffects& BoardGuide::Effects() const { return Owner().GetOrAdd<GuideEffects>(); }

void BoardGuide::Started() {
  MessageQueue::Subscribe<BlocksMessage>({this, &BoardGuide::TakeBlocksMessage}, &Owner());
  MessageQueue::Subscribe<GameMessage>({this, &BoardGuide::TakeGameMessage}, &Owner());
  MessageQueue::SubscribeAlone<>(
      GameMessage::GuideDestroy, [this] { Effects().HideGuideStep(); }, &Owner());
  if (PlayerProfile::IsInGuide()) ShowTopBar(!LeadsToJourney());
}

bool BoardGuide::LeadsToJourney() { return VantorConfig::Instance().GetTutorialStrategy() == "events"; }

// Who is led to the journey learns of its goals first, not of points. The bar stays there: the round asks it.
void BoardGuide::ShowTopBar(bool isShown) {
  engine::Object* bar = Owner().GetOrAdd<EffectStage>().topUI.Get();
  if (!bar) return;
  bar->alpha = isShown ? 1 : 0;
  bar->takesTouches = isShown;
}

void BoardGuide::TakeBlocksMessage(const Message& message) {
  if (message.name == BlocksMessage::CheckGuideStatus) CheckGuideStatus();
}

void BoardGuide::TakeGameMessage(const Message& message) {
  if (message.name == GameMessage::AdventureGuidePause) ShowGuidePauseStep();
}

void BoardGuide::CheckGuideStatus() {
  if (!PlayerProfile::IsInGuide()) return;
  ShowStep();
  PlayerProfile::FinishGuideStep();
  if (!PlayerProfile::IsInGuide()) EndGuide();
}

void BoardGuide::ShowStep() {
  if (VantorConfig::Instance().GetTutorialStrategy() != "adventure") return Effects().ShowGuideStep();
  Effects().ShowAdventureStep();
  if (!TutorialScriptFactory::GetScript().GetStepData(PlayerProfile::GuideStep())) Run(ShowPauseGuide());
}

void BoardGuide::EndGuide() {
  ShowTopBar(true);
  if (LeadsToJourney()) Run(GoOnToJourney());
  Effects().RemoveGuideStep();
  MessageQueue::PostAlone(GameMessage::GuideDestroy);
  if (!GameGlobals::AfData->guide_end) {
    GameGlobals::AfData->guide_end = true;
    GameGlobals::AfData.StoreAlways();
    IdleStep::SaveData();  // the first board that is worth keeping
  }
  RoundReports::Get().HostEvent("enter_game");
}

// The board has been cleared for it, and no new rows rise.
engine::Task<> BoardGuide::GoOnToJourney() {
  co_await engine::Seconds(1);
  if (!GoalLevels::Get().OpenFirstJourney())
    co_return CommandQueue::Send<GameCommand>(GameCommand::GameRestartStart);
  PlayerProfile::ResetCurBestScore();
  ManagerLocalData::ClearData(ManagerLocalData::BLOCKS_DATA);
}

// A row is full for the first time: the round waits before it is cleared, so that the player sees it.
void BoardGuide::ShowGuidePauseStep() {
  engine::Answer goOn = CommandQueue::AnswerWith<GameCommand>(GameCommand::GuidePauseEnd);
  if (PlayerProfile::IsInGuide() &&
      TutorialScriptFactory::GetScript().IsPauseStep(PlayerProfile::GuideStep()))
    Effects().ShowAdventurePause(std::move(goOn));
}

// After the last slide there is still the board's edge and the score to talk about.
engine::Task<> BoardGuide::ShowPauseGuide() {
  while (!TutorialScriptFactory::GetScript().IsGuideFinished(PlayerProfile::GuideStep())) {
    auto isRead = std::make_shared<bool>(false);
    Effects().ShowAdventurePause(engine::Answer([isRead] { *isRead = true; }));
    co_await engine::Until([isRead] { return *isRead; });
  }
  PlayerProfile::FinishGuideStep();
  IdleStep::SaveData();  // what was said over this board has been read: it is the player's now
}

}  // namespace game

/*
 * Runs the figure's animations: rest, a thought now and then, and a cheer. PlayManIdleAnim starts
 * a random delay, ThinkSoon plays the thought, and GoOnThinking rests and starts the next delay.
 * Cheer breaks this loop through _pendingThink and IsPlayIdleAnim; GoOnWatching takes it up again
 * after a laugh, while a win ends in Rest with the flag still false.
 */
#include "services/figures/DailyAndJourneyBaseController.h"

#include "base/Clock.h"
#include "base/Random.h"
#include "services/audio/ManagerAudio.h"

namespace game {

using engine::Action;
using engine::Object;

void DailyAndJourneyBaseController::PlayManIdleAnim() {
  // Stops the delay already running, so that repeated calls don't leave two loops.
  Stop(_pendingThink);
  if (ManFigure && IsPlayIdleAnim) _pendingThink = Run(ThinkSoon());
}

engine::Task<> DailyAndJourneyBaseController::ThinkSoon() {
  co_await engine::Seconds(engine::Random::OfBeauty().Int(5, 15));
  // Asked again because both may have changed during the wait.
  if (IsPlayIdleAnim && ManFigure)
    ManFigure->Play("sp_man_head_daily_think", false)->onComplete =
        Action<>(this, &DailyAndJourneyBaseController::GoOnThinking);
}

void DailyAndJourneyBaseController::GoOnThinking() {
  if (!IsPlayIdleAnim) return;
  Rest();
  PlayManIdleAnim();
}

void DailyAndJourneyBaseController::PlayManLaughAnim() {
  Cheer({this, &DailyAndJourneyBaseController::GoOnWatching});
}

void DailyAndJourneyBaseController::GoOnWatching() {
  // Has to come first: GoOnThinking returns at once while the flag is false.
  IsPlayIdleAnim = true;
  GoOnThinking();
}

void DailyAndJourneyBaseController::PlayManWinAnim() { Cheer({this, &DailyAndJourneyBaseController::Rest}); }

void DailyAndJourneyBaseController::Cheer(Action<> then) {
  if (!ManFigure) return;
  Stop(_pendingThink);
  IsPlayIdleAnim = false;
  ManagerAudio::PlaySound("laugh");
  // Laugh and win share this animation and the sound; only `then` tells them apart.
  ManFigure->Play("sp_man_head_daily_win", false)->onComplete = then;
}

void DailyAndJourneyBaseController::HideBlockGroupBg() {
  if (Object* water = Object::Find("blockGroupBg")) water->Hide();
}

void DailyAndJourneyBaseController::Rest() {
  if (ManFigure) ManFigure->Play("sp_man_head_daily_idle", true);
}

}  // namespace game

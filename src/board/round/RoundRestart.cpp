/*
 * Gives up the running round at the player's tap: an ad may be offered, then the restart command
 * goes out and the tap is reported.
 */
#include "board/round/RoundRestart.h"

#include "board/loops/RoundNow.h"
#include "board/round/AdBreak.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "state/GameGlobals.h"
#include "state/neighbours/Reports.h"
#include "state/player/Milestones.h"

namespace game {

using engine::Json;

bool RoundRestart::Restart(std::optional<AdPlace> adPlace, std::string_view button) {
  if (!RoundNow::UserCanMove()) return false;
  // Offered before the restart command is sent, while the old round is still in place.
  if (adPlace) AdBreak::Offer(InterAdEntrance::Replay, *adPlace);
  CommandQueue::Send<GameCommand>(GameCommand::GameRestartStart);
  MessageQueue::Post<GameMessage>(GameMessage::SHOW_LIMIT_REWRAD_BTN, false);

  Reports& reports = Reports::Get();
  reports.CountEvent("game_start");
  // exchange sets the mark and returns its former value, so the event is triggered and the mark
  // stored at the first tap alone.
  if (!std::exchange(Milestones::OfLife()->setting_replay_click, true)) {
    reports.TriggerEvent("setting_replay_click");
    Milestones::OfLife().Store();
  }
  reports.Event("replay_button_click", Json::Object({{"replay_button_layout", button}}));
  return true;
}

}  // namespace game

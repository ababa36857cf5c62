#include "modes/daily/DailyRules.h"

#include "host/PlatformBridge.h"
#include "modes/RemoteSwitch.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

// The first conditions under which it was on stay in force: nobody loses it, or has to wait for it longer
// than promised.
struct Promise {
  std::string state;
  int rounds = 0, bestScore = 0;
  std::string hasEarlierDays;
  Fields(As(state, "DcSwitch"), As(rounds, "MainGameRoundCount"), As(bestScore, "MainGameBestScore"),
         As(hasEarlierDays, "PlayExpiredChallenge"))
};
constexpr Stored<Promise> promise{"DailyChallengeVTUnlockData"};

void Keep(DailyRules& rules) {
  if (Promise made = promise.Get(); !made.state.empty()) {
    rules.state = made.state;
    rules.rounds = made.rounds;
    rules.bestScore = made.bestScore;
    rules.hasEarlierDays = made.hasEarlierDays;
  } else if (rules.IsOn()) {
    promise.Set({rules.state, rules.rounds, rules.bestScore, rules.hasEarlierDays});
    ManagerLocalData::SaveData();
  }
}

}  // namespace

DailyRules DailyRules::Read(const Topic& topic) {
  DailyRules rules{.state = topic.Text("dc_switch/dc_switch", "off"),
                   .hasEarlierDays = topic.Text("calendar_mode/play_expired_challenge", "off"),
                   .group = topic.CaseId()};
  // The phone hears how the switch stands now, the game how it stood when the player first saw it on.
  NoteSwitch("DailyChallengeVTSwitch", "DC_Unlock_VT_State_Change", rules.state);
  PlatformBridge::SetDailyChallengeSwitch(rules.IsOn());
  topic.Read("unlock_condition/unlock_condition/main_game_round_count", rules.rounds);
  topic.Read("unlock_condition/unlock_condition/main_game_bestscore", rules.bestScore);
  topic.Read("new_user_level_strategy", rules.firstDays);
  Keep(rules);
  return rules;
}

}  // namespace game

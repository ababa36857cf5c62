#include "modes/journey/JourneyRules.h"

#include "state/PlayerProfile.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

// The first conditions under which the journey was on stay in force: nobody loses it, or has to wait for it
// longer than promised.
struct Promise {
  bool isOn = false;
  int rounds = 0, bestScore = 0, starts = 0, days = 0;
  Fields(As(isOn, "EventSwitch"), As(rounds, "MainGameRoundCount"), As(bestScore, "MainGameBestScore"),
         As(starts, "LtSession"), As(days, "ActiveDay"))
};
constexpr Stored<Promise> promise{"JourneyVTUnlockData"};

void Keep(JourneyRules& rules) {
  if (Promise made = promise.Get(); made.isOn) {
    rules.isOn = true;
    rules.rounds = made.rounds;
    rules.bestScore = made.bestScore;
    rules.starts = made.starts;
    rules.days = made.days;
  } else if (rules.isOn) {
    promise.Set({rules.isOn, rules.rounds, rules.bestScore, rules.starts, rules.days});
    ManagerLocalData::SaveData();
  }
}

}  // namespace

JourneyRules JourneyRules::Read(const Topic& topic) {
  JourneyRules rules{.isOn = topic.Flag("events_switch"), .group = topic.CaseId()};
  Topic needed = topic / "events_unlock_condition" / "unlock_condition";
  needed.Read("main_game_round_count", rules.rounds);
  needed.Read("main_game_bestscore", rules.bestScore);
  needed.Read("lt_session", rules.starts);
  needed.Read("active_day", rules.days);
  topic.Read("events_setting", rules.manners);
  topic.Read("events_ad_strategy", rules.ads);
  if (rules.isOn) {
    Journey::Get().ReportUnlockStep(JourneyUnlockStep::GetVTUnlockConfig);
    Reports::Get().RuleEvent("events_get_vt_unlock_config");
  }
  Keep(rules);
  return rules;
}

bool JourneyRules::AreMet() const {
  return isOn && PlayerProfile::TotalRound() >= rounds && PlayerProfile::BestScore() >= bestScore &&
         PlayerProfile::ActiveDay() >= days && PlayerProfile::Sessions() >= starts;
}

}  // namespace game

#include "minigames/round/RoundReports.h"

#include <fmt/format.h>

#include <string>

#include "modes/minigames/MiniGameHub.h"
#include "state/GameGlobals.h"
#include "state/MiniGameFacts.h"
#include "state/neighbours/Reports.h"

using engine::Json;

namespace game {

namespace {

void Tell(std::string_view event, int value) { Reports::Get().RuleEvent(event, std::to_string(value)); }

// "start", "pass" or "fail" of a level: of the endless one, of all others, and of the three that are looked
// at more closely.
void TellLevel(MiniGameType game, std::string_view what) {
  int level = MiniGameHub::Instance().lever.levels.Shown(game);
  std::string_view kind = level == -1 ? "unlimited" : "normal";
  Reports& reports = Reports::Get();
  reports.RuleEvent(fmt::format("mg_chapter_{}_{}", what, kind));
  if (!FactsOf(game).hasLever) return;
  std::string ofGame = fmt::format("mg_{}_chapter_{}", FactsOf(game).reported, what);
  reports.RuleEvent(fmt::format("{}_{}", ofGame, kind));
  if (level == 1 || level == 3 || level == 5) reports.RuleEvent(fmt::format("{}_level{}", ofGame, level));
}

Json Named(MiniGameType game) {
  Json values = Json::Object();
  MiniGameHub& hub = MiniGameHub::Instance();
  if (int place = hub.order.PlaceOf(game); place >= 0) {
    values.Set("chapter_order", place);
    values.Set("chapter_content", KeyOf("", game));
  }
  values.Set("level_order", hub.lever.levels.Reported(game));
  return values;
}

}  // namespace

void RoundReports::Began(MiniGameType game) {
  Tell("mg_chapter_start", FactsOf(game).number);
  Reports::Get().RuleEvent(fmt::format("mg_{}_chapter_start", FactsOf(game).reported));
}

void RoundReports::HintShown(MiniGameType game, const MiniGameSkillDescriptionData& hint) {
  Json values = Named(game);
  values.Set("diff_block_type", hint.blockType);
  values.Set("diff_block_rising_rhythm", hint.blockRisingRhythm);
  values.Set("diff_bob_walking_speed", hint.walkingSpeed);
  values.Set("diff_laser_intensity", hint.laserIntensity);
  values.Set("diff_bob_stamina", hint.stamina);
  Reports::Get().Event("chapter_level_diff_intro", values);
  TellLevel(game, "start");
}

void RoundReports::Played(int secondsHere) {
  for (CountedRounds counted : {CountedRounds::AnyMode, CountedRounds::MiniGames}) {
    Reports::Get().RoundPlayed(counted);
    Reports::Get().TimePlayed(counted, secondsHere);
  }
}

void RoundReports::Ended(MiniGameType game, bool isWon, int secondsPlayed, int secondsHere) {
  Played(secondsHere);
  Reports& reports = Reports::Get();
  std::string_view end = isWon ? "pass" : "fail";
  std::string ofGame = fmt::format("mg_{}_chapter_", FactsOf(game).reported);
  reports.RuleEvent(ofGame + std::string(end));
  Tell(ofGame + "time", secondsPlayed);
  Tell(ofGame + "eliminate", GameGlobals::MiniGameClearedLines);
  Tell(ofGame + "slide", GameGlobals::MiniGameSlideCount);
  Tell(fmt::format("mg_chapter_{}", end), FactsOf(game).number);
  TellLevel(game, end);
}

void RoundReports::GiftWon(MiniGameType game, int gift) {
  Json values = Named(game);
  values.Set("minigame_reward_id", gift);
  values.Set("minigame_reward_type", "badge");
  Reports& reports = Reports::Get();
  reports.Event("minigame_reward_popup", values);
  reports.RuleEvent("mg_reward_claimed");
  if (!FactsOf(game).hasLever) return;
  reports.RuleEvent(fmt::format("mg_{}{}_reward_claimed", FactsOf(game).reported,
                                FactsOf(game).isOneOfTheFirst ? "_chapter" : ""));
}

}  // namespace game

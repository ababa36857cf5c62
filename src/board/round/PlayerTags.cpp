#include "board/round/PlayerTags.h"

#include <algorithm>
#include <string>

#include "app/FixedSizeList.h"
#include "host/PlatformBridge.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/player/PlayerSwitches.h"
#include "state/records/RoundStatus.h"
#include "state/scores/RoundScore.h"
#include "state/store/DayCounter.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr Stored<int> hasGoneOn{"CONTINUE_NEXT_ROUNDOVER", Belongs::ToMainGame};

void Report(std::string_view event, int value) { Reports::Get().RuleEvent(event, std::to_string(value)); }

// A stored list of the last few results with a new one at its end.
FixedSizeList AddToList(std::string_view key, int size, int value) {
  Stored<FixedSizeList> stored(key);
  FixedSizeList list = stored.Get();
  list.ChangeMaxSize(size);
  list.Add(value);
  stored.Set(list);
  return list;
}

double Share(double part, double whole) { return whole == 0 ? 0 : part / whole; }

// The name of the highest step that the value has reached.
template <size_t N>
std::string TagOf(std::string_view name, int value, const int (&steps)[N]) {
  static constexpr std::string_view ends[] = {"_low", "_mid", "_high", "_super"};
  size_t step = static_cast<size_t>(std::ranges::count_if(steps, [&](int from) { return value >= from; }));
  return std::string(name).append(ends[step]);
}

}  // namespace

void PlayerTags::NotePlayerGoesOn() { hasGoneOn.Set(1); }

void PlayerTags::ReportRound(const RoundStatus& status) {
  int score = PlayerProfile::CurScore();
  Reports::Get().TopicEvent("topic-8em15kyvd", "series_fit_count", std::to_string(status.fits.series));
  Reports::Get().TopicEvent("topic-8em15kyvd", "series_fit_lines", std::to_string(status.fits.rowsInSeries));
  PlatformBridge::SetCustomUserPropertyDouble("like_combo", Share(status.combos.slides, status.clearedRows));
  PlatformBridge::SetCustomUserPropertyDouble("like_hint", Share(status.hints, status.slides));
  PlatformBridge::SetCustomUserPropertyDouble("ability_speed", Share(status.slides, status.seconds));

  Reports::Get().RuleEvent("round_over");
  const std::pair<std::string_view, int> counts[] = {
      {"round_gold_activate_num", status.specials.goldCleared},
      {"round_gold_chance_num", status.specials.goldMade},
      {"round_gold_reward_num", status.goldOffers.shown},
      {"round_split_activate_num", status.specials.bronzeUsed},
      {"round_split_chance_num", status.specials.bronzeMade},
      {"checkpoint_level", score},
      {"round_combo", status.combos.slides},
      {"round_score", score},
      {"round_eliminate", status.clearedRows},
      {"round_place_block", status.specials.risenBlocks},
      {"round_slide", status.slides},
      {"round_upward", status.risenRows},
      {"round_frozen_chance_num", status.specials.iceMade},
      {"round_frozen_active_num", status.specials.iceHit},
      {"round_fit_num", status.fits.chances},
      {"round_combo_laugh", status.combos.large},
      {"round_slide_hint", status.followedHints},
      {"round_die_times", status.emergencies},
  };
  for (auto [event, value] : counts) Report(event, value);

  ReportUserPlayTag(status.clearedRows);
  ReportUserVibrationOn();
  ReportUserMusicOn();
  if (RoundScore::Instance().IsAllTimeBest()) ReportNewBest(score);
  if (hasGoneOn.Get() != 0) {
    hasGoneOn.Set(0);
    Reports::Get().TopicEvent("jrypr-1anc2nuzr", "continue_next_roundover");
  }
  ReportAverageScore(score);
}

// How many rows the player clears a day, over the last days.
void PlayerTags::ReportUserPlayTag(int removedLines) {
  constexpr std::string_view daysKey = "user_play_tag_total_data_list";
  DayCounter cleared("user_play_tag_timestamp", "MM/dd/yyyy", "user_play_tag_today_total_eliminate_count");
  int days = cleared.DaysSince();
  if (days < 0) return;  // somebody has set the clock back
  int lines = cleared.CountThen();
  cleared.Add(removedLines);
  if (days == 0) {
    lines += removedLines;
    FixedSizeList list = Stored<FixedSizeList>(daysKey).Get();
    if (list.Size() > 0) lines = list.GetAverage();
  } else {
    constexpr int remembered = 7;
    for (int i = 0; i < std::min(days - 1, remembered); ++i) AddToList(daysKey, remembered, 0);
    lines = AddToList(daysKey, remembered, lines).GetAverage();
  }
  ManagerLocalData::SaveData();
  PlatformBridge::SetCustomUserProperty("play_tag", TagOf("play_tag", lines, {100, 300, 500}));
}

void PlayerTags::ReportUserVibrationOn() {
  if (!PlayerSwitches::IsVibrationOffered()) return;
  int isOn = PlayerSwitches::IsVibrationOn();
  Report("round_vibration_on", isOn);
  PlatformBridge::SetCustomUserPropertyDouble(
      "like_vibration_on", AddToList("user_play_tag_like_vibration_on", 5, isOn).GetAverageDouble());
}

void PlayerTags::ReportUserMusicOn() {
  int isOn = PlayerSwitches::IsMusicOn();
  Report("round_music_on", isOn);
  PlatformBridge::SetCustomUserPropertyDouble(
      "like_music_on", AddToList("user_play_tag_like_music_on", 5, isOn).GetAverageDouble());
}

void PlayerTags::ReportNewBest(int score) {
  PlatformBridge::SetCustomUserProperty("level_tag", TagOf("level_tag", score, {40000, 80000, 140000}));
  PlatformBridge::SetCustomUserPropertyDoubleImmediately("ability_play_highscore", score);
  Report("round_score_highest", score);
}

void PlayerTags::ReportAverageScore(int score) {
  constexpr int enough = 4;  // rounds before the average says something
  FixedSizeList scores = AddToList("user_play_tag_ability_play_avg_score", 10, score);
  if (scores.Size() >= enough) {
    int average = scores.GetAverage();
    PlatformBridge::SetCustomUserPropertyDoubleImmediately("ability_play_avgscore", average);
    Report("round_score_avg", average);
  }
  ManagerLocalData::SaveData();
}

}  // namespace game

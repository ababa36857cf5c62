#include "analytics/steps/LifetimeCounts.h"

#include <fmt/format.h>

#include <array>
#include <span>
#include <string>
#include <utility>

#include "analytics/source/Postbacks.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr int upToTen[]{1, 2, 3, 4, 5, 6, 7, 8, 9, 10};
constexpr int fifths[]{1, 5, 10, 15, 20, 25, 30, 35, 40, 45, 50};
constexpr int adsOfMode[]{1, 3, 5, 10, 15, 20, 25, 30};
constexpr int roundTimes[]{300, 600, 900, 1200, 1500, 1800, 2100, 2400, 2700, 3000};  // seconds
constexpr std::span firstFifths = std::span(fifths).first(5);
constexpr std::span shorterTimes = std::span(roundTimes).first(7);

// What the services know the steps by: "1st", "2nd", "3rd", and from there on "4th", also "22th".
std::string Ordinal(int number) {
  constexpr std::array<std::string_view, 4> first{"", "1st", "2nd", "3rd"};
  return number < 4 ? std::string(first[static_cast<size_t>(number)]) : fmt::format("{}th", number);
}

// `name` has {0} for the number of the step, or {1} for its ordinal.
void TellSteps(std::string_view name, int count, std::span<const int> steps) {
  for (int step : steps)
    Postbacks::Instance().TellCount(fmt::format(fmt::runtime(name), step, Ordinal(step)), count, step);
}

int Count(const std::string& key, int more = 1) {
  int count = CountOn(ManagerLocalData::GetIntData(key), more);
  ManagerLocalData::SetInt(key, count);
  return count;
}
// Videos in a mini game don't count.
int CountVideo(std::string_view key) {
  int count = CountOn(ManagerLocalData::GetIntData(key));
  ManagerLocalData::SetIntData(key, count);
  return count;
}

// Facebook counts ads too; nobody has asked it for its steps yet.
int CountAd(std::string_view of) {
  std::string key = fmt::format("lifetime_interstitial_times_{}", of);
  Count(key + "_fb");
  return Count(key);
}

}  // namespace

void LifetimeCounts::RoundPlayed(CountedRounds rounds) {
  struct Counter {
    const char *key, *step;
    std::span<const int> steps;
  };
  static constexpr Counter counters[]{
      {"lifetime_round_over_times_all", "round_all_{}st_over_lifetime", fifths},
      {"round_dc_over_lifetime", "round_dc_{}st_over_lifetime", firstFifths},
      {"round_events_over_lifetime", "round_events_{}st_over_lifetime", fifths},
      {"round_mg_over_lifetime", "round_mg_{}st_over_lifetime", firstFifths}};
  const Counter& counter = counters[static_cast<size_t>(rounds)];
  TellSteps(counter.step, Count(counter.key), counter.steps);
  ManagerLocalData::SaveData();
}

void LifetimeCounts::TimePlayed(CountedRounds rounds, int seconds) {
  static constexpr std::string_view names[]{"all", "dc", "events", "mg"};
  bool isShort = rounds == CountedRounds::DailyChallenge || rounds == CountedRounds::MiniGames;
  std::string key = fmt::format("round_{}_inningtime_lt", names[static_cast<size_t>(rounds)]);
  TellSteps(key + "_{}", Count(key, seconds), isShort ? shorterTimes : std::span<const int>(roundTimes));
  ManagerLocalData::SaveData();
}

void LifetimeCounts::LevelReached(int level) {
  if (PlayerProfile::IsFirstGame()) TellSteps("level_{}", level, std::span(upToTen).subspan(1, 7));
}

void LifetimeCounts::MainRoundOver() {
  constexpr int times[]{600, 1800, 3000, 3600, 4800, 6000, 7200, 8400, 9600};  // seconds
  constexpr int bests[]{1, 2, 3, 4, 5, 6, 7, 10};
  int rounds = PlayerProfile::TotalRound();
  TellSteps("round_{}st_over_lifetime", rounds, firstFifths);
  TellSteps("roundover_inningtime_lt_{}", static_cast<int>(PlayerProfile::PlayedSeconds()), times);
  if (PlayerProfile::IsNewBest()) TellSteps("new_best_{}", PlayerProfile::NewBestRound(), bests);
  TellSteps("session_{}th", rounds, std::span(upToTen).subspan(1));
}

void LifetimeCounts::VideoSeen(std::string_view entrance) {
  TellSteps("rewardvideo_all_{}th", CountVideo("LifetimeRewardVideoTimesAll"), upToTen);
  if (entrance.find("second_chance") != entrance.npos) {
    TellSteps("relive_rewardvideo_{}th", CountVideo("LifetimeRewardVideoTimesRelive"), upToTen);
  } else {
    TellSteps("rewardvideo_{}th", CountVideo("SHOW_REWARD_VIDEO_SUCCESS"), upToTen);
  }
}

void LifetimeCounts::AdSeen(std::string_view entrance) {
  constexpr int all[]{1, 5, 10, 15, 20, 25, 30};
  constexpr int afterRounds[]{1, 3, 5, 7, 10, 13, 15, 17, 20, 22, 25, 27, 30};
  TellSteps("interstitial_all_{1}", CountAd("all"), all);
  if (entrance == "round_over") {
    TellSteps("interstitial_{1}", CountAd("round_over"), afterRounds);
  } else if (entrance.starts_with("minigames_")) {
    TellSteps("mg_interstitial_{1}", CountAd("minigame"), adsOfMode);
  } else if (entrance.starts_with("dc_level_")) {
    TellSteps("dc_interstitial_{1}", CountAd("dc"), adsOfMode);
  } else if (entrance.starts_with("events_level_")) {
    TellSteps("events_interstitial_{1}", CountAd("events"), adsOfMode);
  }
  ManagerLocalData::SaveData();
}

void LifetimeCounts::SplashSeen() {
  constexpr int steps[]{1, 2, 3, 4, 5, 7, 10, 15};
  TellSteps("splash_{1}", Count("lifetime_splash_times_all"), steps);
  ManagerLocalData::SaveData();
}

}  // namespace game

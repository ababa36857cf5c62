#include "modes/minigames/LeverDifficulty.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>
#include <vector>

#include "app/tools/NumberText.h"
#include "host/beans/MiniGameLevels.h"
#include "host/topics/JourneyVantorConfig.h"
#include "host/topics/MiniGameVantorConfig.h"
#include "host/topics/RemoteRecord.h"
#include "modes/journey/InsertedRound.h"
#include "modes/minigames/MiniGameTrials.h"
#include "state/LogHelper.h"
#include "state/MiniGameFacts.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

MiniGameVantorConfig& Config() { return MiniGameVantorConfig::Instance(); }

// Between the journey's levels the games grow in a way of their own.
const MiniGameChapterGrowthDifficulty& PlaceGrowth() {
  return InsertedRound::Instance().IsOn()
             ? *JourneyVantorConfig::Instance().JourneyMiniGameChapterGrowthDifficulty()
             : *Config().GetMiniGameChapterGrowthDifficulty();
}
const Time_factor_strategy_chapter_adjustItem& TimesByPlace() {
  return PlaceGrowth().time_factor_strategy_chapter_adjust;
}
const Time_factor_strategy_lv_adjustItem& TimesByLevel() {
  return LeverDifficulty::LevelGrowth().time_factor_strategy_lv_adjust;
}

// The configuration has lists with two entries: for games in which only the lever counts, and for those in
// which the player collects blocks. One that is missing has its defaults.
template <class T>
const T& OfMode(MiniGameType game, const std::vector<T>& list) {
  static const T missing;
  size_t entry = FactsOf(game).isCollecting ? 1 : 0;
  return entry < list.size() ? list[entry] : missing;
}

// What the configuration says of one game alone; it may be nothing.
DifficultyFactorStrategyItem ReadOwn(const Topic& topic) {
  auto games = topic.Whole<MiniGameDifficultyStrategy>("lv_difficulty").difficulty_factor_strategy_base;
  return games.empty() ? DifficultyFactorStrategyItem() : std::move(games.front());
}
const auto ownNumbers = [] {
  std::map<MiniGameType, RemoteRecord<DifficultyFactorStrategyItem>> records;
  for (MiniGameType game : everyMiniGame)
    if (FactsOf(game).hasLever) records.try_emplace(game, FactsOf(game).numbers, &ReadOwn);
  return records;
}();

// A limit of 0 is none.
float AtMost(float limit, float value) { return limit > 0 ? std::min(value, limit) : value; }

// Bands of numbers: of some the lower end lies outside, of others the upper one.
bool IsAbove(const auto& band, float value) {
  return band.size() == 2 && static_cast<float>(band[0]) < value && value <= static_cast<float>(band[1]);
}
bool IsFrom(const std::vector<float>& band, float value) {
  return band.size() == 2 && band[0] <= value && value < band[1];
}

float ConfiguredSpeed(const DifficultyFactorStrategyItem& game, float timePassed, float rows) {
  for (const Upward_speed_strategyItem& stretch : game.upward_speed_strategy) {
    if (!IsAbove(stretch.time_progress, timePassed)) continue;
    for (const RangeItem& range : stretch.range)
      if (IsAbove(range.row_between_bridge, rows)) return range.upward_speed;
  }
  return 0;
}

float ConfiguredShare(const DifficultyFactorStrategyItem& game, float timePassed) {
  if (game.special_block_strategy.empty()) return 0;
  for (const Distribution_strategyItem& stretch : game.special_block_strategy[0].distribution_strategy) {
    if (!IsFrom(stretch.time_progress, timePassed)) continue;
    const std::vector<float>& shares = stretch.distribution;
    if (shares.size() == 2 && shares[0] > 0) return shares[1] / shares[0];
    LogHelper::LogError("minigame config error:a distribution needs two numbers, the first above 0");
    return 0;
  }
  return 0;
}

}  // namespace

// How a number changes step by step: what it is multiplied with, and its limits.
struct LeverDifficulty::Growth {
  const std::vector<float>& ratios;
  float least = 0, most = 0;
  bool isWhole = false;

  float RatioAt(int step) const {
    constexpr int longest = 8;  // from there on it stays as it is
    if (ratios.empty()) return 1;
    auto given = static_cast<int>(ratios.size());
    if (step < given) return ratios[static_cast<size_t>(std::max(step, 0))];
    return std::pow(ratios.back(), static_cast<float>(std::min(step - given + 2, longest)));
  }
  float At(int step, float value) const {
    float grown = std::max(AtMost(most, RatioAt(step) * value), least);
    return isWhole ? std::trunc(grown) : grown;
  }
};

LeverDifficulty::LeverDifficulty(MiniGameType game, int place, int level)
    : _game(game),
      _place(std::max(place, 0)),
      _level((InsertedRound::Instance().IsOn() ? InsertedRound::Difficulty() : level) - 1) {}

const MiniGameLvGrowthDifficulty& LeverDifficulty::LevelGrowth() {
  return InsertedRound::Instance().IsOn()
             ? *JourneyVantorConfig::Instance().JourneyMiniGameLvGrowthDifficulty()
             : *Config().GetLvGrowth();
}

const DifficultyFactorStrategyItem& LeverDifficulty::Configured() const {
  if (const auto* trial = MiniGameTrials::Running(_game)) return trial->numbers;
  const DifficultyFactorStrategyItem& own = *ownNumbers.at(_game);
  if (!own.game_mode.empty()) return own;
  const auto& common = Config().MiniGameDifficultyCommonStrategy()->difficulty_factor_strategy_base;
  if (common.empty()) LogHelper::LogError("mini game config MiniGameLvDifficultyCommon error");
  return OfMode(_game, common);
}

const Difficulty_adjustItem& LeverDifficulty::Player() const {
  return OfMode(_game, Config().LvDifficultCommonAdjust()->action).difficulty_adjust;
}

float LeverDifficulty::Grow(std::string_view what, float configured, float forPlayer, const Growth& byPlace,
                            const Growth& byLevel) const {
  float ofPlayer = configured * forPlayer;
  float ofPlace = byPlace.At(_place, ofPlayer);
  float ofLevel = byLevel.At(_level, ofPlace);
  LogHelper::LogFormat("MiniGameNumberAnalyticProcedure: {} {}, for the player {}, the game {}, the level {}",
                       what, configured, ofPlayer, ofPlace, ofLevel);
  return ofLevel;
}

int LeverDifficulty::RoundSeconds() const {
  const auto& places = TimesByPlace();
  const auto& levels = TimesByLevel();
  return NumberText::CutOff<int>(
      Grow("countdown", static_cast<float>(Configured().countdown_time), Player().countdown_time_adjust,
           {places.countdown_time_ratio, 0, static_cast<float>(places.countdown_max), true},
           {levels.countdown_time_ratio, 0, static_cast<float>(levels.countdown_max), true}));
}

float LeverDifficulty::StaminaSeconds() const {
  const auto& places = TimesByPlace();
  const auto& levels = TimesByLevel();
  return Grow("stamina", Configured().bob_hp_time, Player().bob_hp_time_adjust,
              {places.bob_hp_time_ratio, places.bob_hp_time_min},
              {levels.bob_hp_time_ratio, levels.bob_hp_time_min});
}

float LeverDifficulty::WalkSeconds() const {
  const auto& places = TimesByPlace();
  const auto& levels = TimesByLevel();
  return Grow("walk", Configured().bob_walking_time, Player().bob_walking_time_adjust,
              {places.bob_walking_time_ratio, 0, static_cast<float>(places.bob_walking_time_max)},
              {levels.bob_walking_time_ratio, 0, levels.bob_walking_time_max});
}

float LeverDifficulty::RecoverySeconds() const {
  const auto& places = TimesByPlace();
  const auto& levels = TimesByLevel();
  return Grow("recovery", Configured().recover_hp_time, Player().recover_hp_time_adjust,
              {places.recover_hp_time_radio, static_cast<float>(places.recover_hp_time_min)},
              {levels.recover_hp_time_radio, levels.recover_hp_time_min});
}

int LeverDifficulty::FirstRows() const { return Configured().initial_position; }

SpecialKind LeverDifficulty::Special() const {
  const auto& specials = Configured().special_block_strategy;
  if (specials.empty()) return SpecialKind::Plain;
  if (specials[0].special_block_type == "water_block") return SpecialKind::MiniGameWater;
  return specials[0].special_block_type == "stone_block" ? SpecialKind::Stone : SpecialKind::Plain;
}

float LeverDifficulty::SinkSpeed(float timePassed, float rows, float streak) const {
  const auto& places =
      OfMode(_game, PlaceGrowth().game_mode_chapter_adjust).upward_speed_strategy_chapter_adjust;
  const auto& levels = OfMode(_game, LevelGrowth().game_mode_lv_adjust).upward_speed_strategy_lv_adjust;
  float speed = Grow("speed", ConfiguredSpeed(Configured(), timePassed, rows), Player().upward_speed_adjust,
                     {places.upward_speed_ratio, 0, places.upward_speed_max},
                     {levels.upward_speed_ratio, 0, levels.upward_speed_max});
  return AtMost(levels.upward_speed_max, speed * streak);
}

float LeverDifficulty::SpecialShare(float timePassed, float streak) const {
  const auto& places =
      OfMode(_game, PlaceGrowth().game_mode_chapter_adjust).special_block_strategy_chapter_adjust;
  const auto& levels = OfMode(_game, LevelGrowth().game_mode_lv_adjust).special_block_strategy_lv_adjust;
  float share = Grow("specials", ConfiguredShare(Configured(), timePassed), Player().distribution_adjust,
                     {places.distribution_ratio, 0, places.distribution_max},
                     {levels.distribution_ratio, 0, levels.distribution_max});
  return AtMost(levels.distribution_max, share * streak);
}

}  // namespace game

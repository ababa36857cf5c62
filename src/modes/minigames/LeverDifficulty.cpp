#include "modes/minigames/LeverDifficulty.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>
#include <vector>

#include "app/tools/NumberText.h"
#include "modes/journey/InsertedRound.h"
#include "modes/minigames/GlassRound.h"
#include "modes/minigames/LeverGrowth.h"
#include "modes/minigames/LeverNumbers.h"
#include "modes/minigames/MiniGameTrials.h"
#include "state/LogHelper.h"
#include "state/MiniGameFacts.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

// The configuration has lists with two entries: for games in which only the lever counts, and for those in
// which the player collects blocks. One that is missing has its defaults.
template <class T>
const T& OfMode(MiniGameType game, const std::vector<T>& list) {
  static const T missing;
  size_t entry = FactsOf(game).isCollecting ? 1 : 0;
  return entry < list.size() ? list[entry] : missing;
}

// What the configuration says of one game alone; it may be nothing.
LeverNumbers ReadOwn(const Topic& topic) {
  auto games = topic.Whole<LeverNumbersList>("lv_difficulty").games;
  return games.empty() ? LeverNumbers() : std::move(games.front());
}
auto ownNumbers = [] {
  std::map<MiniGameType, RemoteRecord<LeverNumbers>> records;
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

float ConfiguredSpeed(const LeverNumbers& game, float timePassed, float rows) {
  for (const LeverNumbers::Speeds& stretch : game.speeds) {
    if (!IsAbove(stretch.time, timePassed)) continue;
    for (const LeverNumbers::Speed& range : stretch.speeds)
      if (IsAbove(range.rows, rows)) return range.speed;
  }
  return 0;
}

float ConfiguredShare(const LeverNumbers& game, float timePassed) {
  if (game.specials.empty()) return 0;
  for (const LeverNumbers::Share& stretch : game.specials[0].shares) {
    if (!IsFrom(stretch.time, timePassed)) continue;
    const std::vector<float>& blocks = stretch.blocks;
    if (blocks.size() == 2 && blocks[0] > 0) return blocks[1] / blocks[0];
    LogHelper::LogError("minigame config error:a distribution needs two numbers, the first above 0");
    return 0;
  }
  return 0;
}

}  // namespace

LeverCommon LeverCommon::Read(const Topic& topic) {
  LeverCommon common{.players = topic.Whole<ForPlayers>("lv_difficulty_common_adjust")};
  if (!topic.Read("lv_difficulty_common_base", common.numbers))
    LogHelper::Log("Vantor TutorialStrategy get MiniGame DifficultyFactorStrategyItem error");
  return common;
}

namespace {

void TellStep(std::string_view whose, int step, float value, float ratio, float limit, float result) {
  LogHelper::LogFormat(
      "MiniGameNumberAnalyticProcedure: {} {}: value {}, ratio {}, temp value {}, limit {}, result {}", whose,
      step, value, ratio, value * ratio, limit, result);
}

// How the player is doing has the last word, within the level's limit.
float ForStreak(float value, float streak, float most) {
  float result = AtMost(most, value * streak);
  TellStep("streak", 0, value, streak, most, result);
  return result;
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
  float At(std::string_view whose, int step, float value) const {
    float ratio = RatioAt(step), limited = std::max(AtMost(most, ratio * value), least);
    float grown = isWhole ? std::trunc(limited) : limited;
    TellStep(whose, step, value, ratio, most > 0 ? most : least, grown);
    return grown;
  }
};

LeverDifficulty::LeverDifficulty(MiniGameType game, int place, int level)
    : _game(game),
      _place(std::max(place, 0)),
      _level((InsertedRound::Instance().IsOn() ? InsertedRound::Difficulty() : level) - 1) {}

const LeverNumbers& LeverDifficulty::Configured() const {
  if (const auto* trial = MiniGameTrials::Running(_game)) return trial->numbers;
  const LeverNumbers& own = *ownNumbers.at(_game);
  if (!own.mode.empty()) return own;
  const std::vector<LeverNumbers>& common = leverCommon->numbers.games;
  if (common.empty()) LogHelper::LogError("mini game config MiniGameLvDifficultyCommon error");
  return OfMode(_game, common);
}

const PlayerFactors& LeverDifficulty::Player() const {
  return OfMode(_game, leverCommon->players.games).factors;
}

void LeverDifficulty::Release() {
  for (auto& [game, numbers] : ownNumbers) numbers.Drop();
  glassPlan.Drop();
}

float LeverDifficulty::Grow(std::string_view what, float configured, float forPlayer, const Growth& byPlace,
                            const Growth& byLevel) const {
  float ofPlayer = configured * forPlayer;
  LogHelper::LogFormat("MiniGameNumberAnalyticProcedure: {} {}, factor {}, result {}", what, configured,
                       forPlayer, ofPlayer);
  return byLevel.At("level", _level, byPlace.At("chapter", _place, ofPlayer));
}

// One without time would be over at once, and in most games won.
int LeverDifficulty::RoundSeconds() const {
  const TimeGrowth &places = PlaceGrowth::Now().times, &levels = LevelGrowth::Now().times;
  float seconds = Grow("countdown", static_cast<float>(Configured().seconds), Player().seconds,
                       {places.seconds, 0, static_cast<float>(places.mostSeconds), true},
                       {levels.seconds, 0, static_cast<float>(levels.mostSeconds), true});
  return seconds >= 1 ? NumberText::CutOff<int>(seconds) : LeverNumbers().seconds;
}

float LeverDifficulty::StaminaSeconds() const {
  const TimeGrowth &places = PlaceGrowth::Now().times, &levels = LevelGrowth::Now().times;
  return Grow("stamina", Configured().staminaSeconds, Player().stamina, {places.stamina, places.leastStamina},
              {levels.stamina, levels.leastStamina});
}

float LeverDifficulty::WalkSeconds() const {
  const TimeGrowth &places = PlaceGrowth::Now().times, &levels = LevelGrowth::Now().times;
  return Grow("walk", Configured().walkSeconds, Player().walk, {places.walk, 0, places.mostWalk},
              {levels.walk, 0, levels.mostWalk});
}

float LeverDifficulty::RecoverySeconds() const {
  const TimeGrowth &places = PlaceGrowth::Now().times, &levels = LevelGrowth::Now().times;
  return Grow("recovery", Configured().recoverySeconds, Player().recovery,
              {places.recovery, places.leastRecovery}, {levels.recovery, levels.leastRecovery});
}

int LeverDifficulty::FirstRows() const { return Configured().firstRows; }

SpecialKind LeverDifficulty::Special() const {
  const auto& specials = Configured().specials;
  if (specials.empty()) return SpecialKind::Plain;
  if (specials[0].kind == "water_block") return SpecialKind::MiniGameWater;
  return specials[0].kind == "stone_block" ? SpecialKind::Stone : SpecialKind::Plain;
}

float LeverDifficulty::SinkSpeed(float timePassed, float rows, float streak) const {
  const SpeedGrowth& places = OfMode(_game, PlaceGrowth::Now().modes).speed;
  const SpeedGrowth& levels = OfMode(_game, LevelGrowth::Now().modes).speed;
  float speed = Grow("speed", ConfiguredSpeed(Configured(), timePassed, rows), Player().speed,
                     {places.ratios, 0, places.most}, {levels.ratios, 0, levels.most});
  return ForStreak(speed, streak, levels.most);
}

float LeverDifficulty::SpecialShare(float timePassed, float streak) const {
  const SpecialsGrowth& places = OfMode(_game, PlaceGrowth::Now().modes).specials;
  const SpecialsGrowth& levels = OfMode(_game, LevelGrowth::Now().modes).specials;
  float share = Grow("specials", ConfiguredShare(Configured(), timePassed), Player().specials,
                     {places.ratios, 0, places.most}, {levels.ratios, 0, levels.most});
  return ForStreak(share, streak, levels.most);
}

}  // namespace game

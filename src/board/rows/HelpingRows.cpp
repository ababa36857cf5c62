#include "board/rows/HelpingRows.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/LineStrategy.h"
#include "board/rows/ConfiguredLists.h"
#include "board/rows/RowGeneration.h"
#include "board/rows/RowSpecials.h"
#include "host/beans/Difficulty.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"

using engine::Random;

namespace game {

bool HelpingRows::IsDue() {
  // Rows that refill a low stack come without a slide. With the strategy open each is made for the board as
  // it lies: it would clear at once, the next one would come, and the player would never have his turn.
  if (LineStrategy::Get().IsStrategyOpen() &&
      RowGeneration::IsStackLow(CurrentBoard::GetBoard(), GameGlobals::Round))
    return false;
  std::shared_ptr<DifficultyStrategyConfig> config = VantorConfig::Instance().DifficultyStrategyConfig();
  bool isDue = config->mode_switch ? IsDueByConfig(*config) : IsDueToNewPlayer();
  if (isDue) BoardScreen::Current().ShowToast("fit干扰");
  return isDue;
}

void HelpingRows::Clear() { _spComboNum = _continuousFitCount = 0; }

bool HelpingRows::IsDueToNewPlayer() {
  if (!PlayerProfile::IsInGuide() && _spComboNum <= 0) {
    _spComboNum = RowSpecials::SpecialComboCount();
    // A low stack needs less help: one row, every other time.
    if (_spComboNum > 0 &&
        CurrentBoard::StackHeight() <= RowGeneration::CurrentDifficulty(PlayerProfile::CurScore()) - 2)
      _spComboNum = Random::Shared().Int(0, 100) >= 50 ? 1 : 0;
    LogHelper::Log("新手保护连消行数", _spComboNum);
  }
  if (_spComboNum <= 0) return false;
  --_spComboNum;
  ++GameGlobals::Round.fits.chances;
  return true;
}

bool HelpingRows::IsDueByConfig(const DifficultyStrategyConfig& config) {
  if (_continuousFitCount > 0) {
    --_continuousFitCount;
    LogHelper::Log("======== ContinuousFitStrategies 连续fit剩余次数: ", _continuousFitCount);
    return true;
  }
  if (!IsShowCanClearBlocks(config)) return false;
  ++GameGlobals::Round.fits.chances;
  return true;
}

namespace {

// The chance falls as the round goes on, faster for better players, down to a last rest.
double ChanceOf(const DifficultyStrategyConfig& config) {
  int step = config.score_step_length > 0 ? PlayerProfile::BestScore() / config.score_step_length : 0;
  bool isDie = CurrentBoard::IsAtTop();
  float decline =
      EntryOf(isDie ? config.fit_ratio_decline_speed_die : config.fit_ratio_decline_speed_notdie, step, 0);
  float floor = isDie ? config.minimun_fit_ratio_die : config.minimun_fit_ratio_notdie;
  if (auto& floors = isDie ? config.minimun_fit_ratio_die_separate : config.minimun_fit_ratio_notdie_separate)
    floor = EntryOf(*floors, step, floor);
  float scale = isDie ? config.scale_ratio_die : config.scale_ratio_notdie;
  float declined = static_cast<float>(GameGlobals::Round.slides) * decline;
  if (config.method_type == "exp") return (std::exp(-static_cast<double>(declined)) + floor) * scale;
  if (config.method_type == "linear") return (declined + floor) * scale;
  return 0;
}

}  // namespace

bool HelpingRows::IsShowCanClearBlocks(const DifficultyStrategyConfig& config) {
  RoundStatus& status = GameGlobals::Round;
  if (status.slides == 0 || LineStrategy::Get().IsUsingStrategy()) return false;
  double drawn = Random::Shared().Real();
  double chance = ChanceOf(config);
  bool isRescue = LineStrategy::Get().GetRescueFit1ProbabilityAdjust(status.fits.rescues,
                                                                     CurrentBoard::FreeRows(), chance);
  if (PlayerProfile::IsInGuide() || drawn > chance) return false;
  if (isRescue) {
    ++status.fits.rescues;
    LogHelper::Log("GameStrategyManager-------- 增加了使用解救fit的次数，当前次数为：", status.fits.rescues);
  }
  _continuousFitCount = GetContinuousFitCount(config);
  LogHelper::Log("======== ContinuousFitStrategies 获取到的连续fit次数: ", _continuousFitCount);
  return true;
}

int HelpingRows::GetContinuousFitCount(const DifficultyStrategyConfig& config) {
  const std::vector<ContinuousFitStrategy>& all = config.ContinuousFitStrategies;
  if (all.empty()) return 0;
  const ContinuousFitStrategy& strategy = all[static_cast<size_t>(PlayerProfile::TotalRound()) % all.size()];
  const std::vector<float>& ratios = strategy.continuous_fit_ratio;
  auto step = std::ranges::find_if(strategy.current_score_step,
                                   [](int score) { return score >= PlayerProfile::CurScore(); });
  size_t place = static_cast<size_t>(step - strategy.current_score_step.begin());
  if (step == strategy.current_score_step.end()) place = ratios.size() - 1;  // beyond the last step
  if (place >= ratios.size()) return 0;
  if (Random::Shared().Real() > ratios[place]) {
    LogHelper::Log("======== ContinuousFitStrategies 未命中连续fit");
    return 0;
  }
  const std::vector<int>& range = strategy.fit_num_range;
  if (range.size() != 2 || range[0] > range[1]) return 0;
  int rows = Random::Shared().Int(range[0], range[1]);
  ++GameGlobals::Round.fits.series;
  GameGlobals::Round.fits.rowsInSeries += rows;
  return rows;
}

}  // namespace game

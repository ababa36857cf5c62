#include "board/rows/GoldShare.h"

#include "host/beans/SpecialBlocks.h"
#include "host/topics/VantorConfig.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

int Weighted(float factor, int weight) { return static_cast<int>(factor * static_cast<float>(weight)); }

}  // namespace

float GoldShare::Factor(int bronzeWeight, int goldWeight) {
  float factor = 1;
  if (ApplyGoodPrices(bronzeWeight, goldWeight, factor) && ApplyRefusals(bronzeWeight, goldWeight, factor))
    return factor;
  EndRefusals(bronzeWeight, goldWeight, factor);
  return factor;
}

// Videos pay better than on the player's last day, and the player watches them.
bool GoldShare::ApplyGoodPrices(int bronzeWeight, int goldWeight, float& factor) {
  if (!PlayerProfile::HasPreActiveDayMaxEcpm()) return true;
  bool maySpare = true;
  bool matches = false;
  double ecpm = Ads::Get().VideoEcpm();
  for (const SpecialCondition& condition :
       VantorConfig::Instance().SpecialBlocksStrategyConfig()->SpecialConditions) {
    const SpecialConditionWhen& when = condition.when;
    if (when.load_ecpm_over == -1 || ecpm <= PlayerProfile::PreActiveDayMaxEcpm() * when.load_ecpm_over ||
        PlayerProfile::RvDisplayFigure() < static_cast<float>(when.click_rv_num_over))
      continue;
    matches = true;
    factor = condition.action.gold_distribution_ratio;
    maySpare = condition.action.general_strategy != "off";
    Reports::Get().GoldDisturbed(GoldDisturb::more_gold_ad_on, bronzeWeight, Weighted(factor, goldWeight),
                                 ecpm);
  }
  if (!matches && _highEcpmStrategyActive)
    Reports::Get().GoldDisturbed(GoldDisturb::more_gold_ad_off, bronzeWeight, goldWeight, 0);
  _highEcpmStrategyActive = matches;
  return maySpare;
}

bool GoldShare::ApplyRefusals(int bronzeWeight, int goldWeight, float& factor) {
  const GoldNoDisturbStrategy& spare =
      VantorConfig::Instance().SpecialBlocksStrategyConfig()->GoldNoDisturbStrategy;
  if (PlayerProfile::GoldAdsNoClickNum() < spare.gold_ads_no_click_num) return false;
  float best = static_cast<float>(PlayerProfile::CurBestScore());
  float ratio = static_cast<float>(PlayerProfile::CurScore()) / (best == 0 ? 1 : best);
  for (const GoldNoDisturbCurStrategy& entry : spare.strategy) {
    const std::vector<float>& band = entry.current_score_by_bestscore_ratio;
    if (band.size() != 2 || ratio < band[0] || ratio > band[1]) continue;

    int cooled = spare.cool_time_unit == "day" ? PlayerProfile::GoldStrategyActiveDay()
                                               : PlayerProfile::SpecialBlockAfterGoldStrategyNum();
    if (cooled >= spare.cool_time_unit_num) {
      PlayerProfile::ResetGoldAdsNoClickNum();
      PlayerProfile::ResetSpecialBlockAfterGoldStrategyNum();
      _noClickStrategyActive = true;
      return false;
    }
    factor = entry.gold_distribution_ratio;
    PlayerProfile::SetInGoldStrategy(true);
    Reports::Get().GoldDisturbed(GoldDisturb::fewer_gold_ad_on, bronzeWeight, Weighted(factor, goldWeight),
                                 0);
    PlayerProfile::MarkGoldStrategyActiveDay();
    return true;
  }
  return false;
}

void GoldShare::EndRefusals(int bronzeWeight, int goldWeight, float factor) {
  PlayerProfile::ResetSpecialBlockAfterGoldStrategyNum();
  if (_noClickStrategyActive) {
    Reports::Get().GoldDisturbed(GoldDisturb::fewer_gold_ad_off, bronzeWeight, Weighted(factor, goldWeight),
                                 0);
    _noClickStrategyActive = false;
    PlayerProfile::SetInGoldStrategy(false);
  }
  PlayerProfile::ClearGoldStrategyActiveDay();
}

void GoldShare::Reset() { _highEcpmStrategyActive = _noClickStrategyActive = false; }

}  // namespace game

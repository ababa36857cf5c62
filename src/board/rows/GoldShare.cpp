/*
 * Works out the factor by which gold's weight changes against bronze. Good video prices are looked
 * at first and may raise or lower it; then sparing after refusals may replace it, unless the
 * prices forbid that. Whenever the player isn't being spared, EndRefusals clears the counters. Two
 * flags remember what is active, so that the end of each phase is reported once.
 */
#include "board/rows/GoldShare.h"

#include "board/rows/SpecialsPlan.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

// Cuts off the fraction, so 0.5 of 5 is reported as 2; the factor that Factor returns is not
// rounded.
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
  if (!PlayerProfile::HasPriceOfLastDay()) return true;
  bool maySpare = true;
  bool matches = false;
  double ecpm = Ads::Get().VideoEcpm();
  for (const auto& [when, action] : specialsPlan->goodPrices) {
    // An entry with -1 is switched off. With above = 1.5 and a best price of 10, the price must be
    // over 15; exactly 15 is not enough.
    if (when.above == -1 || ecpm <= PlayerProfile::BestPriceOfLastDay() * when.above ||
        PlayerProfile::VideosADay() < static_cast<float>(when.videos))
      continue;
    matches = true;
    // The loop goes on after a match, so the last fitting entry decides.
    factor = action.gold;
    maySpare = action.sparesOthers != "off";
    Reports::Get().GoldDisturbed(GoldDisturb::more_gold_ad_on, bronzeWeight, Weighted(factor, goldWeight),
                                 ecpm);
  }
  // Only at the change from fitting to not fitting, not at each call without a match.
  if (!matches && _highEcpmStrategyActive)
    Reports::Get().GoldDisturbed(GoldDisturb::more_gold_ad_off, bronzeWeight, goldWeight, 0);
  _highEcpmStrategyActive = matches;
  return maySpare;
}

bool GoldShare::ApplyRefusals(int bronzeWeight, int goldWeight, float& factor) {
  const SpecialsPlan::Sparing& spare = specialsPlan->sparing;
  if (PlayerProfile::RefusedGold() < spare.refusals) return false;
  float best = static_cast<float>(PlayerProfile::CurBestScore());
  // Without a best score the divisor is 1, so the ratio is the plain score, such as 300.
  float ratio = static_cast<float>(PlayerProfile::CurScore()) / (best == 0 ? 1 : best);
  for (const SpecialsPlan::Sparing::Band& entry : spare.bands) {
    const std::vector<float>& band = entry.scores;
    if (band.size() != 2 || ratio < band[0] || ratio > band[1]) continue;

    int cooled = spare.unit == "day" ? PlayerProfile::DaysSpared() : PlayerProfile::SpecialsWhileSpared();
    // The cool-down is over: forgetting the refusals stops the next call from sparing again, and
    // the flag tells EndRefusals to report the end.
    if (cooled >= spare.units) {
      PlayerProfile::ForgetRefusedGold();
      PlayerProfile::ForgetSpecialsWhileSpared();
      _noClickStrategyActive = true;
      return false;
    }
    // Replaces a factor set by good prices; the two are not multiplied.
    factor = entry.gold;
    PlayerProfile::Spare(true);
    Reports::Get().GoldDisturbed(GoldDisturb::fewer_gold_ad_on, bronzeWeight, Weighted(factor, goldWeight),
                                 0);
    PlayerProfile::NoteFirstSparedDay();
    return true;
  }
  return false;
}

void GoldShare::EndRefusals(int bronzeWeight, int goldWeight, float factor) {
  // Runs even when nobody was being spared, so a new cool-down starts counting from nothing.
  PlayerProfile::ForgetSpecialsWhileSpared();
  if (_noClickStrategyActive) {
    Reports::Get().GoldDisturbed(GoldDisturb::fewer_gold_ad_off, bronzeWeight, Weighted(factor, goldWeight),
                                 0);
    _noClickStrategyActive = false;
    PlayerProfile::Spare(false);
  }
  PlayerProfile::ForgetSparedDays();
}

// Clears only the two flags; the counts in the player's profile stay.
void GoldShare::Reset() { _highEcpmStrategyActive = _noClickStrategyActive = false; }

}  // namespace game

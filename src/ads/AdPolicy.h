#pragma once
#include "state/neighbours/Ads.h"
#include "state/records/InterAdsConfig.h"

namespace game {

// Whether an ad may come between two screens now. New players are left alone, there is a pause after each ad,
// and every entrance has its chance and its most ads a day, which grow while the player stays.
class AdPolicy {
 public:
  // A yes counts as the last ad: the pause begins.
  static Ads::Permission TakeTurn(InterAdEntrance entrance, const InterAdsConfig& config);
  static InterAdEntrance LastAllowed();

  static int ShownToday(InterAdEntrance entrance);
  static void CountShown(InterAdEntrance entrance);

  static bool IsBelowCap(int day, const Entrance& plan, int shown);
  static double Chance(int day, const Entrance& plan);
};

}  // namespace game

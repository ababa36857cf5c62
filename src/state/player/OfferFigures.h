#pragma once

namespace game {

// How the player takes offers: ads and videos seen, gold blocks cleared for one, offers refused in a row. The
// rules about when to leave somebody alone read it.
class OfferFigures {
 public:
  static void AddAdRevenue(float revenue);
  static float AdRevenue();

  static int RewardShowCount();
  static void AddRewardShow();
  static int GoldPopupCount();
  static void AddGoldPopupCount();
  static int GoldPopupClickCount();
  static void AddGoldPopupClickCount();

  static int GoldAdsNoClickNum();  // gold offers refused in a row
  static void AddGoldAdsNoClickNum();
  static void ResetGoldAdsNoClickNum();
  static int SpecialBlockAfterGoldStrategyNum();
  static void AddSpecialBlockAfterGoldStrategyNum();
  static void ResetSpecialBlockAfterGoldStrategyNum();
  static void MarkGoldStrategyActiveDay();
  static void ClearGoldStrategyActiveDay();
  static int GoldStrategyActiveDay();  // days played since the pause from gold offers began
  static bool IsInGoldStrategy();
  static void SetInGoldStrategy(bool isIn);

  static void UpdateMaxEcpmToday(double ecpm);
  static bool HasPreActiveDayMaxEcpm();
  static float PreActiveDayMaxEcpm();
  static int DisplayRvCount();
  static void AddTodayDisplayRvCount();
  static float RvDisplayFigure();  // videos a day, or today's when there are more
  static double LikeAdRvCtr();     // how many video offers are taken; -1: not known yet

  static int NotClickRvTimes();
  static void AddNotClickRvTimes();
  static void ResetNotClickRvTimes();
  // An ad between two screens covers the game. Still so at the next start: the player has left because of it.
  static bool IsAdOpen();
  static void SetAdOpen(bool isOpen);
  // The ratio above that has once decided about second chances; -1: hasn't yet.
  static float ReviveClickRatio();
  static void SetReviveClickRatio(float ratio);

 protected:
  static void LoadAdRevenue();
  static void LoadOffers();
  static void BeginOfferDay();
};

}  // namespace game

#include "state/player/OfferFigures.h"

#include <algorithm>
#include <utility>

#include "app/FixedSizeList.h"
#include "app/Lasting.h"
#include "state/LogHelper.h"
#include "state/neighbours/Reports.h"
#include "state/player/LoginDays.h"
#include "state/player/Milestones.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr Stored<int> refusedVideos{"NOT_CLICK_RV_BTN_TIMES"}, adIsOver{"InterstitialShowedFlag"};
constexpr Stored<FixedSizeList> goldAnswers{"user_play_tag_like_ad_rv_ctr"};

struct Figures {
  StoredValue<float> adRevenue{"ADREVENUE"};
  StoredValue<float> adRevenueToday{"PRE_TOTAL_AD_REVENUE"};
  engine::DateTime revenueDay;  // to which that sum belongs
  StoredValue<int> rewardShows{"SUM_REWARD_SHOW", 0, Belongs::ToMainGame};
  StoredValue<int> goldPopups{"GOLD_POPUP_COUNT"};
  StoredValue<int> goldPopupClicks{"GOLD_POPUP_CLICK_COUNT"};
  StoredValue<int> goldRefusals{"GOLD_ADS_NO_CLICK_NUM", 0, Belongs::ToMainGame};
  StoredValue<int> specialAfterGold{"SPECIAL_BLOCK_AFTER_GOLD_STRATEGY_NUM", 0, Belongs::ToMainGame};
  StoredValue<int> goldStrategyDay{"GOLD_STRATEGY_ACTIVE_DAY", 0, Belongs::ToMainGame};
  StoredValue<int> inGoldStrategy{"IS_IN_GOLD_STRATEGY", 0, Belongs::ToMainGame};
  StoredValue<float> maxEcpmToday{"MAX_ECPM_ON_TODAY"};
  StoredValue<float> maxEcpmBefore{"MAX_ECPM_ON_PRE_ACTIVE_DAY"};
  StoredValue<int> videos{"DISPLAY_RV_COUNT", 0, Belongs::ToMainGame};
  StoredValue<int> videosToday{"TODAY_DISPLAY_RV_COUNT", 0, Belongs::ToMainGame};
  StoredValue<float> reviveClickRatio{"LikeAdRvCtrWhenOverWriteReviveSwitch", -1};
};
Figures& My() { return Lasting<Figures>(); }

// With the day, or with its first paid ad when that comes before.
void BeginRevenueDay() {
  engine::DateTime today = engine::DateTime::Today();
  if (std::exchange(My().revenueDay, today) == today) return;
  My().adRevenueToday.Set(0);
  Milestones::BeginDay();
}

}  // namespace

float OfferFigures::AdRevenue() { return My().adRevenue; }
void OfferFigures::AddAdRevenue(float revenue) {
  My().adRevenue.Set(Reports::Get().AdRevenue(My().adRevenue + revenue));
  BeginRevenueDay();
  My().adRevenueToday.Add(revenue);
  Reports::Get().AdRevenueToday(My().adRevenueToday);
}

int OfferFigures::RewardShowCount() { return My().rewardShows; }
void OfferFigures::AddRewardShow() { My().rewardShows.AddAndSave(1); }
int OfferFigures::GoldOffers() { return My().goldPopups; }
void OfferFigures::AddGoldOffer() { My().goldPopups.AddAndSave(1); }
int OfferFigures::GoldOffersTaken() { return My().goldPopupClicks; }
void OfferFigures::AddGoldOfferTaken() { My().goldPopupClicks.AddAndSave(1); }

int OfferFigures::RefusedGold() {
  LogHelper::LogFormat("========= GoldNoDisturbStrategy 连续不看广告次数: {}", My().goldRefusals.Get());
  return My().goldRefusals;
}
void OfferFigures::AddRefusedGold() { My().goldRefusals.AddAndSave(1); }
void OfferFigures::ForgetRefusedGold() { My().goldRefusals.SetAndSave(0); }
int OfferFigures::SpecialsWhileSpared() { return My().specialAfterGold; }
void OfferFigures::AddSpecialWhileSpared() { My().specialAfterGold.AddAndSave(1); }
void OfferFigures::ForgetSpecialsWhileSpared() { My().specialAfterGold.SetAndSave(0); }
void OfferFigures::NoteFirstSparedDay() {
  if (!My().goldStrategyDay.IsStored()) My().goldStrategyDay.SetAndSave(LoginDays::ActiveDay());
}
void OfferFigures::ForgetSparedDays() { My().goldStrategyDay.Forget(); }
int OfferFigures::DaysSpared() {
  My().goldStrategyDay.Load();
  int today = LoginDays::ActiveDay();
  return My().goldStrategyDay == 0 ? 0 : today - My().goldStrategyDay;
}
bool OfferFigures::IsSpared() { return My().inGoldStrategy == 1; }
void OfferFigures::Spare(bool isSpared) { My().inGoldStrategy.SetAndSave(isSpared ? 1 : 0); }

void OfferFigures::NoteVideoPrice(double ecpm) {
  if (ecpm > My().maxEcpmToday) My().maxEcpmToday.SetAndSave(static_cast<float>(ecpm));
}
bool OfferFigures::HasPriceOfLastDay() { return My().maxEcpmBefore.IsStored(); }
float OfferFigures::BestPriceOfLastDay() {
  LogHelper::LogFormat("========= GoldNoDisturbStrategy 前活跃日最高ecpm: {}", My().maxEcpmBefore.Get());
  return My().maxEcpmBefore;
}
int OfferFigures::VideosSeen() { return My().videos; }
void OfferFigures::AddVideoSeen() { My().videosToday.AddAndSave(1); }
float OfferFigures::VideosADay() {
  int days = LoginDays::ActiveDay();
  float aDay = days > 0 ? static_cast<float>(My().videos) / static_cast<float>(days) : 0;
  float figure = std::max(aDay, static_cast<float>(My().videosToday));
  LogHelper::LogFormat(
      "========= GoldNoDisturbStrategy 活跃天数的平均激励视频数和当天激励视频数中最大的数: {}", figure);
  return figure;
}

double OfferFigures::TakenVideoShare() {
  FixedSizeList answers = goldAnswers.Get();
  constexpr int enough = 6;
  return answers.Size() >= enough ? answers.GetAverageDouble() : -1;
}
void OfferFigures::CountGoldAnswer(bool isTaken) {
  constexpr int kept = 20;
  FixedSizeList answers = goldAnswers.Get(FixedSizeList(kept));
  answers.ChangeMaxSize(kept);
  answers.Add(isTaken ? 1 : 0);
  goldAnswers.Set(answers);
  ManagerLocalData::SaveData();
}

int OfferFigures::RefusedVideos() { return refusedVideos.Get(); }
void OfferFigures::AddRefusedVideo() { refusedVideos.Add(); }
void OfferFigures::ForgetRefusedVideos() { refusedVideos.Set(0); }
bool OfferFigures::IsAdOpen() { return adIsOver.Get(1) != 1; }
void OfferFigures::SetAdOpen(bool isOpen) { adIsOver.Set(isOpen ? 0 : 1); }
float OfferFigures::ShareForSecondChance() { return My().reviveClickRatio; }
void OfferFigures::SetShareForSecondChance(float share) { My().reviveClickRatio.Set(share); }

void OfferFigures::LoadAdRevenue() {
  My().adRevenue.Load();
  My().adRevenueToday.Load();
  My().revenueDay = LoginDays::LastLoginDay();
}
void OfferFigures::LoadOffers() {
  Figures& my = My();
  for (StoredValue<int>* value :
       {&my.rewardShows, &my.goldPopups, &my.goldPopupClicks, &my.goldRefusals, &my.specialAfterGold,
        &my.goldStrategyDay, &my.inGoldStrategy, &my.videos, &my.videosToday}) {
    value->Load();
  }
  my.maxEcpmToday.Load();
  my.maxEcpmBefore.Load();
  my.reviveClickRatio.Load();
}
void OfferFigures::BeginOfferDay() {
  BeginRevenueDay();
  if (My().maxEcpmToday.IsStored()) {
    My().maxEcpmBefore.Set(My().maxEcpmToday);
    My().maxEcpmToday.SetAndSave(0);
  }
  My().videos.Add(My().videosToday);
  My().videosToday.SetAndSave(0);
}

}  // namespace game

#include "state/player/LoginDays.h"

#include <algorithm>
#include <numeric>

#include "app/Lasting.h"
#include "app/Tools.h"
#include "state/neighbours/Reports.h"
#include "state/records/LoginData.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

using engine::DateTime;
constexpr int64_t millisPerDay = 86'400'000;

struct Days {
  StoredTable<LoginData> login{"LOGIN"};
  StoredValue<int> activeDay{"ACTIVE_DAY"};  // it may begin in any mode
  StoredValue<int> sessions{"LTSessionCount"};
};
Days& My() { return Lasting<Days>(); }

LoginData& Login() { return My().login.Get(); }

}  // namespace

void LoginDays::CountToday() {
  My().activeDay.Load();  // a day may begin before the rest of the profile is read
  LoginData& login = Login();
  if (login.dayNum == -1) {
    login._firstDateTime = DateTime::Today().Stamp();
    login.dayNum = 0;
    My().activeDay.Set(0);
  }
  if (IsLoginToday()) return;
  My().activeDay.AddAndSave(1);
  login.dayTimeStamp = DateTime::Now().Stamp();
  // A phone whose clock was ahead then has been set right.
  login._firstDateTime = std::min(login._firstDateTime, DateTime::Today().Stamp());
  login.dayNum = static_cast<int>((login.dayTimeStamp - login._firstDateTime) / millisPerDay);
  login.dayRound = 0;
  login.dayStepArr.clear();
  login.dayBestScore = 0;
  My().login.StoreAlways();  // the first day begins in the lessons
  Reports::Get().DayBegan();
}

bool LoginDays::IsLoginToday() { return Tools::IsToday(Login().dayTimeStamp); }
int LoginDays::LoginDayNum() { return Login().dayNum; }
int64_t LoginDays::FirstLoginTime() { return Login()._firstDateTime; }
DateTime LoginDays::LastLoginDay() { return DateTime::FromStamp(Login().dayTimeStamp).Date(); }

int LoginDays::ActiveDay() { return My().activeDay; }
int LoginDays::Sessions() { return My().sessions; }
void LoginDays::AddSessionCount() { My().sessions.Add(1); }

int LoginDays::LoginDayRound() { return Login().dayRound; }
void LoginDays::AddLoginDayRound() {
  ++Login().dayRound;
  My().login.Store();
}
void LoginDays::AddLoginDayStep(int slides) {
  Login().dayStepArr.push_back(slides);
  My().login.Store();
}
int LoginDays::LoginDayAverageStep() {
  const std::vector<int>& slides = Login().dayStepArr;
  if (slides.empty()) return 0;
  float sum = std::accumulate(slides.begin(), slides.end(), 0.0f);
  return Tools::ChinaRound(sum / static_cast<float>(slides.size()));
}
int LoginDays::LoginDayBest() { return Login().dayBestScore; }
void LoginDays::UpdateLoginDayBest(int score) {
  if (score <= Login().dayBestScore) return;
  Login().dayBestScore = score;
  My().login.Store();
}

void LoginDays::LoadLogin() {
  My().login.Load();
  My().activeDay.Load();
  My().sessions.Load();
}

}  // namespace game

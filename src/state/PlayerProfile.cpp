#include "state/PlayerProfile.h"

#include "app/Lasting.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/RoundRules.h"
#include "state/scores/RoundScore.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

struct Identity {
  StoredValue<std::string> customer{"CUSTOMENR_USER_ID_AND_TYPE"};
  StoredValue<std::string> newCustomer{"NEW_CUSTOMENR_USER_ID_AND_TYPE"};
};
Identity& My() { return Lasting<Identity>(); }

// An id and its kind with one "|" between them; both empty for anything else.
std::pair<std::string, std::string> IdAndKind(const std::string& text) {
  size_t bar = text.find('|');
  if (bar == std::string::npos || text.find('|', bar + 1) != std::string::npos) return {};
  return {text.substr(0, bar), text.substr(bar + 1)};
}

std::string AskForNewCustomer() {
  HostFacts& host = HostFacts::Get();
  if (std::optional<DeviceIdentity> phone = host.PhoneIdentity()) {
    LogHelper::LogFormat("SetNewCustomerUserIdAndType cuid: {0} cuidType: {1} idsError: {2}", phone->id,
                         phone->kind, phone->error);
    host.UseCustomerUserId(phone->id);
    return phone->error == 0 ? phone->id + "|" + phone->kind : "";
  }
  std::string customer = host.NewCustomerUserIdAndType();
  std::string id = IdAndKind(customer).first;
  if (id.empty()) return "";
  host.UseCustomerUserId(id);
  return customer;
}

}  // namespace

void PlayerProfile::CountRound() {
  const RoundStatus& round = GameGlobals::Round;
  AddTotalScore();
  AddTotalRound();
  AddRateDayRound();
  AddLoginDayRound();
  AddLoginDayStep(round.slides);
  UpdateLoginDayBest(CurScore());
  AddPlayedSeconds(round.seconds);
  AddNewBestRound();
}

void PlayerProfile::Load() {
  DailyChallenge::Get().DropOldData();
  LoadScores();
  RoundScore::Instance().RaiseAllTimeBest(BestScore());
  LoadTips();
  LoadAdRevenue();
  LoadIntroductions();
  LoadRate();
  LoadLogin();
  LoadGuide();
  LoadJourney();
  LoadOffers();
  LoadAbility();
  LoadCustomerIds();
  DailyChallenge::Get().LoadCalendar();
  LoadHistory();
  RoundRules::Get().GradePlayer();
}

void PlayerProfile::UpdateActiveDay() {
  if (!IsLoginToday()) {
    BeginOfferDay();
    RollRateDay();
  }
  CountToday();
}

std::string PlayerProfile::CustomerUserIdAndType() { return My().customer; }
std::string PlayerProfile::NewCustomerUserId() { return IdAndKind(My().newCustomer).first; }
std::string PlayerProfile::NewCustomerUserIdType() { return IdAndKind(My().newCustomer).second; }

void PlayerProfile::LoadCustomerIds() {
  My().customer.Load();
  My().newCustomer.Load();
  if (My().customer.Get().empty()) My().customer.SetAndSave(HostFacts::Get().CustomerUserIdAndType());
  if (!My().newCustomer.Get().empty()) return;
  std::string customer = AskForNewCustomer();
  if (!customer.empty()) My().newCustomer.SetAndSave(customer);
}

}  // namespace game

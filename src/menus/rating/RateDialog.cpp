#include "menus/rating/RateDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/Tools.h"
#include "base/Clock.h"
#include "host/PlatformBridge.h"
#include "host/beans/Rating.h"
#include "host/topics/VantorConfig.h"
#include "motion/Tween.h"
#include "scene/World.h"
#include "services/dialogs/DialogController.h"
#include "services/localization/LocalizationManager.h"
#include "services/phone/ApplovinMediationBannerManager.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/player/Milestones.h"

namespace game {

using engine::Object;
using engine::Tween;

namespace {

constexpr float sweepSeconds = 1.3f;
constexpr double toastSeconds = 2;

const RateAlertStrategy& Rules() { return *VantorConfig::Instance().RateAlertStrategy(); }
void Count(std::string_view event, std::string_view value = "") {
  Reports::Get().TopicEvent("topic-8q3dtsb6x", event, value);
}

}  // namespace

void RateDialog::Started() {
  float from = hand->Position().x;
  float way = 2 * std::abs(stars.front()->Owner().Position().x);
  Start(Tween::MoveX(*hand, from + way, sweepSeconds).With(engine::Ease::InOutSine).Endless());
  PlayerProfile::RecordRateShown();
  SayRemoteTexts();
  animationEmoji->Owner().Hide();
  ShowButton(Rules().FeedbackSwitch ? grayButton : rateButton);
  Count("rate_popup");
  ApplovinMediationBannerManager::Instance().HideBanner("RateDialog");
}

void RateDialog::Destroyed() {
  if (!engine::World::IsQuitting()) ApplovinMediationBannerManager::Instance().ShowBanner();
}

// They exist in English only; whoever speaks another language reads the game's own.
void RateDialog::SayRemoteTexts() {
  const LocalizationManager& language = LocalizationManager::Instance();
  const std::optional<RateText>& remote = Rules().rateText;
  if (!remote || !(language.IsEnglish() || language.IsChinese())) return;
  auto say = [](const engine::Ref<engine::Label>& label, const std::string& text) {
    if (!text.empty()) label->Say(text);
  };
  say(textTitle, remote->title);
  say(toast, remote->no_rate_toast);
  if (remote->button_01) say(OkBtnTxt, remote->button_01->button_text);
  if (remote->button_02) say(NoBtnTxt, remote->button_02->button_text);
  if (remote->body_first_para.empty() && remote->body_second_para.empty()) return;
  text1->Say(remote->body_first_para);
  text2->Say(remote->body_second_para);
  text1->Owner().Show(!remote->body_first_para.empty());
  text2->Owner().Show(!remote->body_second_para.empty());
}

// --- stars ---

void RateDialog::EachFrame(double) {
  if (!hand->IsShown()) return;
  constexpr float early = 20;
  float at = hand->Position().x;
  auto isReached = [&](const engine::Ref<engine::Image>& star) {
    return at >= star->Owner().Position().x - star->Owner().Size().x / 2 - early;
  };
  LightStars(std::max(1, static_cast<int>(std::ranges::count_if(stars, isReached))));
}

void RateDialog::LightStars(int count) {
  if (count == std::exchange(_starNum, count)) return;
  for (size_t i = 0; i < stars.size(); ++i)
    stars[i]->SetSprite(static_cast<int>(i) < count ? "item/star" : "item/star-empty");
  emoji->SetSprite(fmt::format("rating/{}", count));
}

void RateDialog::ChooseStar(int star) {
  hand->Hide();
  LightStars(star);
  Object& chosen = stars[static_cast<size_t>(star - 1)]->Owner();
  chosen.place.scale = {0.8f, 0.8f};
  Start(Tween::Scale(chosen, 1, 0.2f).With(engine::Ease::OutBack));

  bool asksWhy = Rules().FeedbackSwitch && !LeadsToShop();
  emoji->Owner().Show(asksWhy);
  animationEmoji->Owner().Show(!asksWhy);
  ShowButton(asksWhy ? feedBackButton : rateButton);
  if (asksWhy) return;
  animationEmoji->Play(Rules().FeedbackSwitch ? "5" : fmt::format("{}", star), false);
  animationEmoji->PlayNext("daiji", true);
}

void RateDialog::ShowButton(const engine::Ref<engine::Object>& button) {
  for (auto& other : {rateButton, feedBackButton, grayButton}) other->Show(other == button);
}

bool RateDialog::LeadsToShop() const {
  const std::vector<int>& range = Rules().StarNum;
  int first = range.empty() ? 5 : range[0], last = range.size() < 2 ? 5 : range[1];
  return _starNum >= std::min(first, last) && _starNum <= std::max(first, last);
}

// --- buttons ---

bool RateDialog::Operate(std::string_view operation, std::string_view argument) {
  int star = Tools::ParseInt(operation);
  if (star >= 1 && star <= static_cast<int>(stars.size())) {
    ChooseStar(star);
  } else if (operation == "rate") {
    if (!hand->IsShown()) {
      Rate();
    } else if (!IsRunning(_asking)) {
      _asking = Run(AskForStar());
    }
  } else if (operation == "noThx" || operation == "close") {
    PlayerProfile::AddRateCloseTimes();
    Reports::Get().Event("Rate_Close_Click",
                         engine::Json::Object({{"RateCloseTimes", PlayerProfile::RateCloseTimes()}}));
    Count("rate_cancel_button");
    Close();
  } else if (operation == "feedBack") {
    DialogController::Open("ChatPanel", "rate_alert");
    _isFeedbackClick = true;
    Report(false);
    Count("rate_feedback_button");
    Close();
  } else {
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

engine::Task<> RateDialog::AskForStar() {
  toast->Owner().Parent()->Show();
  co_await engine::Seconds(toastSeconds);
  toast->Owner().Parent()->Hide();
}

void RateDialog::Rate() {
  if (_starNum > 3 && !std::exchange(Milestones::OfLife()->rate_4_over, true)) {
    Reports::Get().RatedHighly();
    Milestones::OfLife().Store();
    ManagerLocalData::SaveData();
  }
  PlayerProfile::MarkRated();
  Count("rate_stars", fmt::format("{}", _starNum));
  LeadsToShop() ? GoToShop() : ThankQuietly();
}

void RateDialog::GoToShop() {
  Count("rate_stars_jump_to_store");
  constexpr std::string_view jumps[] = {"rate_first_popup_jump", "rate_second_popup_jump",
                                        "rate_third_popup_jump"};
  int prompt = PlayerProfile::RateShownCount();
  Count(prompt >= 1 && prompt <= 3 ? jumps[prompt - 1] : "rate_subsequent_popup_jump");
  if (Rules().GooglePlayPopupSwitch) {
    Run(ReviewHere());
    return;
  }
  Report(true);
  PlatformBridge::gotoMarket();
  Close();
}

void RateDialog::ThankQuietly() {
  PlatformBridge::showToast("Thank you for your rating!");
  Count("rate_stars_not_jump_to_store");
  Report(false);
  Close();
}

// The shop's own form, over the game.
engine::Task<> RateDialog::ReviewHere() {
  Owner().takesTouches = false;
  std::string error = PlatformBridge::RequestReview();
  if (!error.empty()) {
    LogHelper::LogError(error);
    Close();
    co_return;
  }
  co_await engine::NextFrame();
  error = PlatformBridge::LaunchReview();
  _wasReviewed = error.empty();
  _wasReviewed ? Count("rate_google_play_popup") : LogHelper::LogError(error);
  Report(true);
  Close();
}

void RateDialog::Report(bool leadsToShop) const {
  Reports::Get().Event("Rate",
                       engine::Json::Object({{"RateStars", _starNum},
                                             {"RateTimes", PlayerProfile::RateShownCount()},
                                             {"RateStarsJumpToStore", leadsToShop ? "true" : "false"},
                                             {"RateFeedbackSwitch", Rules().FeedbackSwitch},
                                             {"RateFeedbackClick", _isFeedbackClick},
                                             {"RateGooglePlayPopUpSwitch", Rules().GooglePlayPopupSwitch},
                                             {"RateGooglePlayPopUp", _wasReviewed}}));
}

}  // namespace game

#include "ads/GameAds.h"

#include <utility>

#include "ads/AdPhone.h"
#include "ads/AdPolicy.h"
#include "ads/CoveredGame.h"
#include "ads/PaidAds.h"
#include "ads/VideoOutcome.h"
#include "ads/services/AdLog.h"
#include "app/Tools.h"
#include "app/timers/RoutineUtil.h"
#include "base/Clock.h"
#include "buses/MessageQueue.h"
#include "host/NativeCall.h"
#include "host/PlatformBridge.h"
#include "host/neighbours/Screens.h"
#include "scene/World.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/waiting/AdLoadingDialog.h"
#include "services/phone/BoardBanner.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"
#include "state/neighbours/RoundRules.h"
#include "state/player/AdPlan.h"

namespace game {

using engine::Json;

namespace {

constexpr double noticeSeconds = 0.3;       // a video that opens sooner speaks for itself
constexpr double lateRewardSeconds = 0.15;  // some networks tell of it after the video has closed
constexpr std::string_view goldTopic = "topic-8ewa4vwjj";

std::string_view OfferOf(VideoReward what) {
  switch (what) {
    case VideoReward::SecondChance:
      return "Continue";
    case VideoReward::Tools:
    case VideoReward::ToolsByGold:
      return "TimeLimited";
    case VideoReward::JourneySkip:
      return "Journey_Skip";
    default:
      return "GoldBlock";
  }
}

void Call(std::function<void()> who) {
  if (who) who();
}

bool IsMadeForChina() { return PlatformBridge::GetAppBundleID().find(".cn") != std::string::npos; }

}  // namespace

GameAds::GameAds(AdServices& services)
    : _services(services),
      _videos(services, *this),
      _interstitials(services, *this),
      _banner(services, *this),
      _direct(services),
      _startAds(_direct) {}

// --- the services start ---

void GameAds::Begin() {
  CoveredGame::Instance();  // from now on it knows when the player leaves
  // The loaders try again on their own terms.
  AdServices::Account account{
      .key = PlatformBridge::getConfigString("Deployment.MediationKey", ""),
      .offersKey = PlatformBridge::getConfigString("Deployment.AmazonAppKey", ""),
      .userId = PlatformBridge::GetMaxUserId(),
      .extras = {{"disable_auto_retry_ad_formats", "BANNER,LEADER,MREC,INTER,REWARDED"}},
      .isTalkative = PlatformBridge::isDebug()};
  allAdsLog.Say("AppLovinMediationAdapter.InitializeSdk");
  _services.Start(account, OnMainThread(std::function<void()>([this] { ServicesReady(); })));
  allAdsLog.Say("AppLovin.InitializeSdk Function End");
}

void GameAds::ServicesReady() {
  allAdsLog.Say("OnSdkInitializedEvent");
  if (!NativeCall::IsAskingForConsent()) {
    bool isGranted = PlatformBridge::getConfigBoolean("Application.AdConfig.Consent", true);
    PlatformBridge::SetGDPRGranted(isGranted);
    if (NativeCall* phone = NativeCall::Instance(); phone && isGranted) phone->OnGDPRGranted();
  }
  _videos.Begin();
  _interstitials.Begin();
  _banner.Begin();
  _services.Mute();
}

void GameAds::BeginFirstAd(std::function<void()> isReady) {
  _services.StartDirect(OnMainThread(std::move(isReady)));
}

// --- the collection server ---

void GameAds::StartReports(std::string_view appInstanceId) {
  auto setting = [](std::string_view name) {
    return PlatformBridge::getConfigString(fmt::format("Deployment.{}", name), "");
  };
  adevents::Configuration configuration{.server = setting("AdEventsServer"),
                                        .testServer = setting("AdEventsTestServer"),
                                        .ownAddressService = setting("OwnAddressService"),
                                        .appInstanceId = std::string(appInstanceId),
                                        .verveAppName = "Tavrinplay_A",
                                        .mintegralAppId = setting("MintegralAppId")};
  configuration.AddAmazonSlotId(setting("AmazonAdUnitId"), setting("AmazonSlotId"));
  adevents::AdEvents& events = adevents::AdEvents::Instance();
  events.settings.adId.Set([](const adevents::AdInfo& ad) { return ad.requestId; });
  events.Init({.configuration = std::move(configuration),
               .phone = std::make_shared<AdPhone>(),
               .isTest = PlatformBridge::isDebug()});
}

void GameAds::AppInstanceId(std::string_view id) {
  adevents::AdEvents::Instance().settings.configuration.Change(
      [id](adevents::Configuration& configuration) { configuration.appInstanceId = id; });
}

// --- what videos and ads between screens have in common ---

void GameAds::Open(Show& show) {
  CoveredGame::Instance().Cover();
  show.isOn = true;
  show.hasOpened = false;
  show.since = engine::Clock::LocalMillis();
  show.patience = _tasks.Start(
      RoutineUtil::DelayAction(CoveredGame::longestSilence, [this, end = show.end] { (this->*end)(); }));
}

// One that comes so late that nobody waits for it any longer covers the game all the same.
void GameAds::Opened(Show& show) {
  if (!show.isOn) Open(show);
  show.hasOpened = true;
}

void GameAds::Close(Show& show) {
  if (!std::exchange(show.isOn, false)) return;
  _tasks.Stop(show.patience);
  CoveredGame::Instance().Uncover(show.hasOpened);
  // How long it was seen. A video is counted even when it didn't open.
  if (show.hasOpened || show.kind == AdKind::rewardedvideo) Reports::Get().AdClosed(show.kind, show.since);
}

// --- videos ---

void GameAds::PlayVideo(VideoReward what, std::function<void()> rewarded, std::function<void()> failed) {
  EndVideo();  // whoever still waits for an older one needn't any longer
  _what = what;
  _rewarded = std::move(rewarded);
  _failed = std::move(failed);
  _isAwaited = true;
  _isEarned = false;
  Reports::Get().VideoOfferDue(OfferOf(what));
  Open(_video);
  if (!_videos.Show()) return EndVideo();
  _notice = _tasks.Start(RoutineUtil::DelayRealTimeAction(
      noticeSeconds, [] { DialogController::Open<AdLoadingDialog>(std::function<void()>()); }));
  Reports::Get().AdWent(AdStep::ad_chance, AdKind::rewardedvideo, {.placement = VideoEntrance()});
}

std::string GameAds::VideoEntrance() const {
  std::string name(NameOf(_what));
  switch (_what) {
    case VideoReward::SecondChance:
    case VideoReward::GoldBlock:
    case VideoReward::SecondGoldBlock:
    case VideoReward::Tools:
    case VideoReward::ToolsByGold: {
      std::string_view section = ModeOfPlay::Current().Section();
      return (section == "dc" ? "dc_" : section == "event" ? "events_" : "") + name;
    }
    default:
      return name;
  }
}

void GameAds::VideoLoaded(double revenue) {
  _videoEcpm = revenue * 1000;
  PlayerProfile::NoteVideoPrice(_videoEcpm);
  MessageQueue::Post<GameMessage>(GameMessage::RewardVideoLoadStatus, true);
}
void GameAds::VideoMissing() { MessageQueue::Post<GameMessage>(GameMessage::RewardVideoLoadStatus, false); }

void GameAds::HideNotice() {
  _tasks.Stop(_notice);
  DialogController::Close("AdLoadingDialog");
}

void GameAds::VideoShown() {
  HideNotice();
  Opened(_video);
  GameGlobals::Round.videos.isShown = true;
  TellVideoStep("show");
}

void GameAds::VideoEarned() {
  if (!_isAwaited || std::exchange(_isEarned, true)) return;
  Reports::Get().AdEvent("Reward_Video_Rewarded", Json::Object({{"Entrance", VideoEntrance()}}));
  GameGlobals::Round.videos.result = "success";
  Reports::Get().AdSeen(AdKind::rewardedvideo, VideoEntrance());
  if (!_video.isOn) EndVideo();
}

void GameAds::VideoClosed() {
  Close(_video);
  if (_isEarned) return EndVideo();
  _lateReward = _tasks.Start(RoutineUtil::DelayRealTimeAction(lateRewardSeconds, [this] { EndVideo(); }));
}

// What the player has earned may well bring the next ad.
void GameAds::EndVideo() {
  Close(_video);
  _tasks.Stop(_lateReward);
  allAdsLog.Say("OnRewarded: IsRewarded: {} reward: {}", !_isAwaited, _isEarned);
  if (!std::exchange(_isAwaited, false)) return;
  HideNotice();
  VideoOutcome::Note(_what, _isEarned);
  auto rewarded = std::exchange(_rewarded, nullptr), failed = std::exchange(_failed, nullptr);
  Call(_isEarned ? rewarded : failed);
  ManagerLocalData::SaveData();  // it is his, whatever happens next
}

void GameAds::VideoPaid(double revenue) { TellVideoStep("revenue", Tools::ToString(revenue)); }

void GameAds::TellVideoStep(std::string_view step, std::string_view value) const {
  Reports& reports = Reports::Get();
  bool isFirstGold = _what == VideoReward::GoldBlock;
  bool isGold = isFirstGold || _what == VideoReward::SecondGoldBlock;
  if (isGold && step == "show") reports.TopicEvent(goldTopic, isFirstGold ? "first_adshow" : "second_adshow");
  if (isGold) reports.DailyGoldVideo(step, value);
  if (isFirstGold || _what == VideoReward::JourneySkip ||
      (_what == VideoReward::SecondChance && step == "revenue"))
    reports.JourneyVideo(step, value);
  if (_what == VideoReward::EarlierDailyLevel)
    reports.RuleEvent(fmt::format("dc_rewardvideo_{}", step), value);
}

// --- ads between two screens ---

Ads::Permission GameAds::TakeAdTurn(InterAdEntrance entrance) {
  return AdPolicy::TakeTurn(entrance, AdPlan::Config());
}

bool GameAds::IsAdReady() {
  if (!PlatformBridge::IsLTVControlOpen()) return _interstitials.Provide();
  if (_direct.CanShow()) return true;
  _direct.Load();
  return false;
}

void GameAds::PlayAd(AdPlace place, std::function<void()> over) {
  PlayAd(place, std::move(over), [this, place] {
    return PlatformBridge::IsLTVControlOpen() ? ShowDirect(place) : _interstitials.Show();
  });
}
void GameAds::PlayShortAd(AdPlace place, std::function<void()> over) {
  PlayAd(place, std::move(over), [this] { return _interstitials.ShowShort(); });
}

void GameAds::PlayAd(AdPlace place, std::function<void()> over, const std::function<bool()>& show) {
  AdOver();
  _place = place;
  _over = std::move(over);
  PlatformBridge::HideShortcut();
  Reports::Get().RuleEvent("interstitial_should_show");
  PlayerProfile::SetAdOpen(true);
  Open(_ad);
  if (!show()) return AdOver();
  Reports::Get().AdWent(AdStep::ad_chance, AdKind::interstitial, {.placement = AdEntrance()});
  if (IsMadeForChina()) AdOver();  // nobody waits there
}

// One that loads later would come in the middle of a slide.
bool GameAds::ShowDirect(AdPlace place) {
  if (!_direct.CanShow()) return false;
  auto closed = [this] {
    _direct.StopListening(this);
    _direct.Load();
    AdOver();
  };
  _direct.Listen(this, {.displayed = [this] { AdShown(); }, .closed = closed, .notShown = closed});
  _direct.Show(place);
  return true;
}

void GameAds::AdOver() {
  if (_ad.isOn) {
    PlayerProfile::SetAdOpen(false);
    PlatformBridge::OpenShortcut();
  }
  Close(_ad);
  Call(std::exchange(_over, nullptr));
}

void GameAds::AdPaid(double revenue) {
  std::string text = Tools::ToString(revenue);
  if (_place >= AdPlace::JourneyLevelPassed && _place <= AdPlace::JourneyLevelLeft)
    Reports::Get().RuleEvent("interstitial_revenue_journey", text);
  if (_place >= AdPlace::DailyLevelPassed && _place <= AdPlace::DailyLevelFailed)
    DailyChallenge::Get().AdPaid(revenue);
  if (_place >= AdPlace::MiniGamePassed && _place <= AdPlace::MiniGameLeft)
    Reports::Get().RuleEvent("mg_interstitial_revenue", text);
}

// --- the banner ---

void GameAds::ShowBanner() {
  _banner.Load();
  Reports::Get().AdEvent("OV_Banner_Appear", Json::Object({{"Entrance", PaidAds::PlaceOfPlay("journey")}}));
}

void GameAds::HideBanner(std::string_view entrance) {
  _banner.Hide();
  Reports::Get().AdEvent("OV_Banner_Disappear", Json::Object({{"Entrance", entrance}}));
}

// The player looks at what it is for. The phone tells of his click before he has left, or when he is back.
void GameAds::BannerClicked(std::string_view record) {
  _tasks.Start([](std::string record) -> engine::Task<> {
    constexpr double leavingSeconds = 0.1;
    co_await engine::UnscaledSeconds(leavingSeconds);
    co_await engine::Until([] { return !engine::World::IsAway(); });
    Reports::Get().BannerReturnRecord(record, "bottom");
  }(std::string(record)));
}

// It may have come where it mustn't be seen.
void GameAds::BannerPaid(double revenue) {
  auto hide = [](std::string_view entrance) { BoardBanner::Hide(entrance); };
  Screens& screens = Screens::Get();
  if (!ModeOfPlay::Current().HasBanner()) return hide("minigames");
  if (screens.IsOpen("ChatPanel")) return hide("chatting_room");

  std::string text = Tools::ToString(revenue);
  std::string_view section = ModeOfPlay::Current().Section();
  if (section == "dc") {
    Reports::Get().RuleEvent("dc_banner_show");
    Reports::Get().RuleEvent("dc_banner_revenue", text);
  } else if (section == "event") {
    Reports::Get().RuleEvent("banner_revenue_journey", text);
  }
  if (GameGlobals::IsHomeMainPageShowing) return hide("home_main_page");
  if (Journey::Get().IsMapShown() || screens.IsOpen("CollectionDialog") ||
      screens.IsOpen("BackGroundSelectionDialog"))
    return hide("journey");
  if (PlayerProfile::IsInGuide() && RoundRules::Get().TutorialVersion() == "events") hide("events_guide");
}

}  // namespace game

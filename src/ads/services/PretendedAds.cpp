/*
 * Plays the ad services from a script instead of asking real networks. Shelf, BannerShelf and
 * LoadDirect take an outcome for each load from Next and answer after its delay through Soon. Ads
 * that fill the screen then go through Play into the coroutine OnScreen, and _isOnScreen lets only
 * one of them run at a time. Tell notes each event, informs the phone's side and hands the news to
 * the listener through Answer, which may use another thread.
 */
#include "ads/services/PretendedAds.h"

#include <algorithm>
#include <array>
#include <functional>
#include <optional>
#include <set>
#include <utility>

#include "adevents/AdEvents.h"
#include "ads/services/AdCard.h"
#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Standstill.h"
#include "host/HostMessages.h"
#include "host/PlatformBridge.h"
#include "scene/World.h"

namespace game {

using engine::Clock;
using engine::Json;

namespace {

// Why a show fails: another ad is on the screen, or the unit has no loaded ad.
constexpr int isBusy = -23, isNotReady = -24;
// These are more than words for the log: the label, the reward and the phone's messages are chosen
// by comparing with them.
constexpr std::string_view videos = "video", interstitials = "interstitial", banners = "banner",
                           direct = "direct";

std::string_view NameOf(AdEvent event) {
  // The order must be that of AdEvent, whose value is the index.
  constexpr std::array<std::string_view, 8> names = {"loaded",  "load failed", "displayed", "display failed",
                                                     "revenue", "clicked",     "rewarded",  "hidden"};
  return names.at(static_cast<size_t>(event));
}
std::string_view LabelOf(std::string_view service) {
  return service == videos ? "REWARDED" : service == banners ? "BANNER" : "INTER";
}

// The networks have a time of their own. It goes on behind an ad, while the game stands still.
engine::ConditionWait After(double seconds) {
  // The end is fixed when After is called, not when the wait begins: 1.5 seconds make it 1500
  // milliseconds from that moment.
  return engine::Until([until = Clock::UtcMillis() + static_cast<int64_t>(seconds * 1000)] {
    return Clock::UtcMillis() >= until;
  });
}

}  // namespace

// --- ads that fill the screen ---

class PretendedAds::Shelf : public FullScreen {
 public:
  Shelf(PretendedAds& all, std::string_view name) : _all(all), _name(name) {}
  void Listen(Hear hear) override { _hear = std::move(hear); }
  bool IsReady(const std::string& unit) override { return _ready.contains(unit); }
  void SetExtra(const std::string& unit, std::string_view name, const std::string&) override {
    _all.Note(_name, name, unit);
  }

  void Load(const std::string& unit) override {
    _all.Note(_name, "load", unit);
    // A unit holds one ad or one load at a time. A further call is noted but uses up no outcome
    // and gets no news.
    if (_ready.contains(unit) || _loading.contains(unit)) return;
    AdOutcome outcome = _all.Next(unit);
    // A negative time plays a network that never answers. The unit isn't marked as loading, so the
    // next Load takes the next outcome.
    if (outcome.load < 0) return;
    _loading.insert(unit);
    _all.Soon(outcome.load / 1000.0, [this, unit, outcome] {
      // The mark goes before the news, because a listener may load the unit again from inside
      // LoadFailed and would otherwise be ignored.
      _loading.erase(unit);
      if (outcome.loadError == 0) _ready[unit] = outcome;
      _all.Tell(_name, _hear, outcome.loadError == 0 ? AdEvent::Loaded : AdEvent::LoadFailed, unit, outcome,
                outcome.loadError);
    });
  }

  void Show(const std::string& unit, std::string_view placement) override {
    _all.Note(_name, "show", unit);
    // Showing takes the ad off the shelf, even if Play then refuses it. IsReady is false from here
    // on until another load succeeds.
    auto ready = _ready.extract(unit);
    AdOutcome outcome = ready ? ready.mapped() : AdOutcome{.showError = isNotReady};
    _all.Play({_name, unit, std::string(placement), _hear, outcome});
  }

 private:
  PretendedAds& _all;
  const std::string _name;
  Hear _hear;
  std::set<std::string> _loading;
  // The outcome drawn at the load is kept for the show, so one entry of the script describes an ad
  // from start to end.
  std::map<std::string, AdOutcome> _ready;
};

void PretendedAds::Play(Showing ad) {
  // A busy screen goes before the ad's own error. The failure is told through Soon, as a service
  // doesn't answer inside the call.
  if (int error = _isOnScreen ? isBusy : ad.outcome.showError; error != 0)
    return Soon(0, [this, ad, error] {
      Tell(ad.service, ad.hear, AdEvent::DisplayFailed, ad.unit, ad.outcome, error);
    });
  // A negative time plays an ad that neither opens nor reports a failure.
  if (ad.outcome.opens < 0) return;
  // Set before the opening delay, so that a second show during that delay is refused too.
  _isOnScreen = true;
  _tasks.Start(OnScreen(std::move(ad)));
}

engine::Task<> PretendedAds::OnScreen(Showing ad) {
  // The ad was passed by value and lives in the coroutine's frame, so this reference and tell stay
  // valid across the waits.
  const AdOutcome& outcome = ad.outcome;
  auto tell = [&](AdEvent event) { Tell(ad.service, ad.hear, event, ad.unit, outcome); };
  // In the game's time, as what its button has begun.
  co_await engine::UnscaledSeconds(outcome.opens / 1000.0);
  adevents::AdEvents::Instance().ActivityStarted();  // the ad is a page of its own
  engine::World::Pause();
  // Optional, so that it can end before the coroutine does, which may still wait for a late
  // reward.
  std::optional<engine::Standstill> standstill(std::in_place);
  tell(AdEvent::Displayed);
  tell(AdEvent::Paid);

  engine::Ref<AdCard> card = AdCard::Open(ad.unit, ad.placement, ad.service == videos);
  // Without screens there is no card and nothing is ever pressed; the ad then ends by time alone.
  auto wants = [&card](std::string_view what) { return card && card->Takes(what); };
  bool isClickDue = outcome.isClicked, isRewarded = false;
  // Negative seconds count as 0 here, so the loop is skipped. Further down they also keep Hidden
  // from being told.
  int64_t end = Clock::UtcMillis() + static_cast<int64_t>(std::max(0.0, outcome.seconds) * 1000);
  auto left = [end] { return static_cast<double>(end - Clock::UtcMillis()) / 1000; };
  while (left() > 0 && !wants("close")) {
    if (card) card->ShowLeft(left());
    co_await engine::NextFrame();
    // A second press earns nothing more.
    if (wants("earn") && !std::exchange(isRewarded, true)) tell(AdEvent::Rewarded);
    // The scripted click comes when less than half of the time is left: below 5 seconds for an ad
    // of 10. If the player clicks first, it is dropped.
    if (!wants("click") && !(isClickDue && left() < outcome.seconds / 2)) continue;
    isClickDue = false;
    tell(AdEvent::Clicked);
    if (outcome.away <= 0) continue;
    // The ad's end is a moment on the clock and isn't moved by the visit. An ad of 10 seconds that
    // is left after 5 for 6 seconds is over on return.
    co_await Visit(outcome.away);
    TellPhone(ad.service, AdStep::ad_return, ad.unit, outcome);
  }
  // Closing early gives no reward, and one already earned by the button isn't given again.
  bool isRewardDue = ad.service == videos && outcome.hasReward && left() <= 0 && !isRewarded;
  // With no delay the reward comes before Hidden; with a delay it comes after it, at the end of
  // this coroutine. Listeners have to bear both orders.
  if (isRewardDue && outcome.rewardDelay == 0) tell(AdEvent::Rewarded);
  if (card) card->Owner().Destroy();
  standstill.reset();
  // Cleared before Hidden is told, so a listener may show the next ad from inside that news
  // without being refused as busy.
  _isOnScreen = false;
  if (outcome.seconds >= 0) tell(AdEvent::Hidden);
  engine::World::Resume();
  adevents::AdEvents::Instance().ActivityStopped();
  if (!isRewardDue || outcome.rewardDelay == 0) co_return;
  // The delay is in milliseconds, and the game is already running again while it passes.
  co_await After(outcome.rewardDelay / 1000.0);
  tell(AdEvent::Rewarded);
}

// What the ad is for opens in another app. All pages of the game are gone until the player is back.
engine::Task<> PretendedAds::Visit(double seconds) {
  // Stop and start come as a pair, so the ad still counts as one started page when OnScreen stops
  // it at the end.
  adevents::AdEvents::Instance().ActivityStopped();
  co_await After(seconds);
  adevents::AdEvents::Instance().ActivityStarted();
  HostMessages::Send("PlatformBridge", "OnActivityStart", fmt::to_string(Clock::UtcMillis()));
}

// --- banners ---

class PretendedAds::BannerShelf : public Banners {
 public:
  explicit BannerShelf(PretendedAds& all) : _all(all) {}
  void Listen(Hear hear) override { _hear = std::move(hear); }
  void Create(const std::string& unit, std::string_view) override {
    _all.Note(banners, "create", unit);
    Load(unit);
  }
  void LoadAgain(const std::string& unit) override {
    PlatformBridge::LoadBannerAd(unit);
    _all.Note(banners, "load again", unit);
    Load(unit);
  }
  void Show(const std::string& unit) override {
    _all.Note(banners, "show", unit);
    _units[unit].isVisible = true;
    // An ad that was loaded while the banner was hidden is paid for now.
    Earn(unit);
    ShowCard(unit);
  }
  void Hide(const std::string& unit) override {
    _all.Note(banners, "hide", unit);
    _units[unit].isVisible = false;
    ShowCard(unit);
  }
  void Remove(const std::string& unit) override {
    Hide(unit);
    _all.Note(banners, "remove", unit);
    // Show brings up no card and earns nothing until another load has succeeded.
    _units[unit].isThere = _units[unit].isUnseen = false;
  }
  void RefreshByItself(const std::string& unit, bool isOn) override {
    _all.Note(banners, isOn ? "start refresh" : "stop refresh", unit);
  }
  void SetExtra(const std::string& unit, std::string_view name, const std::string&) override {
    _all.Note(banners, name, unit);
  }

 private:
  struct Unit {
    // isThere says that some ad can be shown, isUnseen that the latest one hasn't been paid for
    // yet.
    bool isVisible = false, isLoading = false, isThere = false, isUnseen = false;
    AdOutcome outcome;
    engine::Ref<engine::Object> card;
  };

  void Load(const std::string& name) {
    Unit& unit = _units[name];
    // Calls during a load are ignored. After a negative load time the mark stays, so the unit
    // answers no later load either.
    if (std::exchange(unit.isLoading, true)) return;
    unit.outcome = _all.Next(name);
    if (unit.outcome.load < 0) return;
    _all.Soon(unit.outcome.load / 1000.0, [this, name] {
      Unit& loaded = _units[name];
      // Cleared before the news, so that a listener can ask for another ad at once.
      loaded.isLoading = false;
      // Only a successful load can earn. After a failed one the old card may stay, but it isn't
      // paid for a second time.
      loaded.isUnseen = loaded.outcome.loadError == 0;
      loaded.isThere |= loaded.isUnseen;  // else the one before stays
      _all.Tell(banners, _hear, loaded.isUnseen ? AdEvent::Loaded : AdEvent::LoadFailed, name, loaded.outcome,
                loaded.outcome.loadError);
      Earn(name);
      ShowCard(name);
    });
  }

  void ShowCard(const std::string& name) {
    Unit& unit = _units[name];
    bool isSeen = unit.isVisible && unit.isThere;
    if (!isSeen && unit.card) unit.card->Destroy();
    // A unit has one card at most; a new ad takes over the one that is already open.
    if (isSeen && !unit.card) unit.card = AdCard::OpenBanner(name, [this, name] { Click(name); });
  }

  // It leads out of the game.
  void Click(const std::string& name) {
    _all.Tell(banners, _hear, AdEvent::Clicked, name, _units[name].outcome);
    engine::World::Pause();
    // Here away is in seconds, counted by the clock, since the world itself is paused.
    _all.Soon(_units[name].outcome.away, [] { engine::World::Resume(); });
  }

  // A hidden banner earns nothing.
  void Earn(const std::string& name) {
    // Called after a load and on Show, whichever completes the two conditions. The test for
    // visibility comes first, so a hidden banner keeps its mark and earns later, once for each ad.
    if (!_units[name].isVisible || !std::exchange(_units[name].isUnseen, false)) return;
    _all.Soon(0, [this, name] {
      _all.Tell(banners, _hear, AdEvent::Paid, name, _units[name].outcome);
      // The scripted click follows the payment, so it needs a banner that has been seen.
      if (_units[name].outcome.isClicked) Click(name);
    });
  }

  PretendedAds& _all;
  Hear _hear;
  std::map<std::string, Unit> _units;
};

// --- the network that is asked directly ---

class PretendedAds::Direct : public AdServices::DirectAd {
 public:
  Direct(PretendedAds& all, std::string unit, AdOutcome outcome, Hear hear)
      : _all(all), _unit(std::move(unit)), _outcome(std::move(outcome)), _hear(std::move(hear)) {}
  bool CanShow() const override { return !_wasShown; }
  void Show() override {
    _all.Note(direct, "show", _unit);
    // An ad can be shown once, and the attempt counts even if Play refuses it.
    _wasShown = true;
    // Play gets copies, so the ad on the screen goes on if its owner lets go of this object.
    _all.Play({std::string(direct), _unit, std::string(direct), _hear, _outcome});
  }

 private:
  PretendedAds& _all;
  const std::string _unit;
  const AdOutcome _outcome;
  const Hear _hear;
  bool _wasShown = false;
};

void PretendedAds::LoadDirect(const std::string& unit, DirectLoaded loaded, Hear hear) {
  Note(direct, "load", unit);
  AdOutcome outcome = Next(unit);
  // With a negative time the callback is never called.
  if (outcome.load < 0) return;
  Soon(outcome.load / 1000.0, [=, this] {
    bool isThere = outcome.loadError == 0;
    Note(direct, isThere ? "loaded" : "load failed", unit);
    Answer([=, this] {
      // Success gives an ad and an empty text, failure a null pointer and the error. The later
      // news of the ad goes to hear, not to this callback.
      loaded(isThere ? std::make_shared<Direct>(*this, unit, outcome, hear) : nullptr,
             isThere ? "" : fmt::format("error {}", outcome.loadError));
    });
  });
}

// --- all of them ---

PretendedAds::PretendedAds(Script script, bool usesThread)
    : _script(std::move(script)),
      _usesThread(usesThread),
      _videos(std::make_unique<Shelf>(*this, videos)),
      _interstitials(std::make_unique<Shelf>(*this, interstitials)),
      _banners(std::make_unique<BannerShelf>(*this)) {}
PretendedAds::~PretendedAds() = default;

PretendedAds::Script PretendedAds::ReadScript() {
  constexpr std::string_view path = "Application.AdConfig.PretendedAds";
  try {
    // An unreadable script stops nothing: with an empty one, Next gives every unit the default
    // outcome.
    return engine::FromJson<Script>(Json::Parse(PlatformBridge::getConfigMap(path)));
  } catch (const engine::JsonError& error) {
    engine::Log::Warning("{}: {}; all ads go well", path, error.what());
    return {};
  }
}

AdServices::FullScreen& PretendedAds::Videos() { return *_videos; }
AdServices::FullScreen& PretendedAds::Interstitials() { return *_interstitials; }
AdServices::Banners& PretendedAds::BannerAds() { return *_banners; }

void PretendedAds::Start(const Account&, std::function<void()> ready) {
  Note("mediation", "start");
  // Even without a delay this goes through Soon, because ready isn't to be called inside Start.
  // Answer then chooses the thread.
  Soon(0, [=, this] { Answer(ready); });
}
void PretendedAds::StartDirect(std::function<void()> ready) {
  Note(direct, "start");
  Soon(0, [=, this] { Answer(ready); });
}
void PretendedAds::AskOffer(const OfferWanted& wanted, Offered offered) {
  Note("offers", wanted.isVideo ? "ask for a video" : "ask for a banner");
  // The answer is always that there is no offer, so callers go on to the ordinary load.
  Soon(0, [=, this] { Answer([offered] { offered(false, "nobody offers anything"); }); });
}

AdOutcome PretendedAds::Next(const std::string& unit) {
  auto script = _script.find(unit);
  if (script == _script.end()) script = _script.find("*");
  // A unit with an empty list of its own gets the default outcome and doesn't fall back to "*".
  if (script == _script.end() || script->second.empty()) return {};
  // Counted by unit even for "*", so each unit goes through the common list from its beginning.
  size_t& next = _next[unit];
  // The last entry repeats: three entries are used as 0, 1, 2, 2, 2.
  return script->second[std::min(next++, script->second.size() - 1)];
}

void PretendedAds::Note(std::string_view service, std::string_view what, std::string_view unit) {
  Json line = Json::Object({{"time", Clock::UtcMillis()}, {"service", service}, {"what", what}});
  if (!unit.empty()) line.Set("unit", unit);
  if (_usesThread) line.Set("thread", "Ads");
  _log.push_back(line.Text());
  engine::Log::Info("{}", _log.back());
}

void PretendedAds::Answer(std::function<void()> told) {
  // Without the thread the callback runs before Answer returns, so callers must have their state
  // in order first.
  if (!_usesThread) return told();
  _thread.Do(std::move(told));
}

void PretendedAds::Soon(double seconds, std::function<void()> then) {
  // The values are parameters, not captures: a coroutine copies its parameters into its frame,
  // while captures would vanish with this temporary lambda at the end of the statement.
  _tasks.Start([](double seconds, std::function<void()> then) -> engine::Task<> {
    co_await After(seconds);
    then();
  }(seconds, std::move(then)));
}

void PretendedAds::TellPhone(std::string_view service, AdStep step, const std::string& unit,
                             const AdOutcome& outcome) {
  struct Words {
    AdStep step;
    std::string_view name, message;
  };
  constexpr Words words[]{{AdStep::ad_impression, "ad_impression", "Shown"},
                          {AdStep::ad_click, "ad_click", "Clicked"},
                          {AdStep::ad_reward, "ad_reward", "ReceivedReward"},
                          {AdStep::ad_return, "ad_return", "Return"}};
  // The result isn't checked, so step has to be one of the four in the table.
  const Words& told = *std::ranges::find(words, step, &Words::step);
  Json meta = Json::Object({{"vendor", outcome.network}, {"id", unit + "-" + outcome.network}});
  Json record = Json::Object({{"placement_name", unit},
                              {"event_meta", std::move(meta)},
                              {"event_time", Clock::UtcMillis()},
                              {"event_type", static_cast<int>(step)},
                              {"event_name", told.name}});
  std::string_view kind = service == videos    ? "RewardedVideo"
                          : service == banners ? "Banner"
                                               : "Interstitial";
  // A click on a video, for example, is sent as EmitOVRewardedVideoClickedEvent.
  HostMessages::Send("OVMoPubDataManager", fmt::format("EmitOV{}{}Event", kind, told.message), record.Text());
}

void PretendedAds::Tell(std::string_view service, const Hear& hear, AdEvent event, const std::string& unit,
                        const AdOutcome& outcome, int error) {
  Note(service, NameOf(event), unit);
  // Banners have no Displayed event here, so their payment stands for the impression. For the
  // others Displayed does, and their payment isn't reported as another one.
  AdEvent seen = service == banners ? AdEvent::Paid : AdEvent::Displayed;
  if (event == seen) TellPhone(service, AdStep::ad_impression, unit, outcome);
  if (event == AdEvent::Clicked) TellPhone(service, AdStep::ad_click, unit, outcome);
  if (event == AdEvent::Rewarded) TellPhone(service, AdStep::ad_reward, unit, outcome);
  AdNews news{.event = event};
  news.ad.adUnit = unit;
  news.ad.formatLabel = LabelOf(service);
  news.ad.network = outcome.network;
  news.ad.networkPlacement = unit + "-" + outcome.network;
  news.ad.placement = service;
  news.ad.creative = "test card";
  news.ad.revenue = outcome.revenue;
  news.ad.revenuePrecision = "exact";
  news.ad.time = Clock::UtcMillis();
  using Response = adevents::NetworkResponse;
  // The networks that refused come first, then the one that delivered. Two refusals and a success
  // make three entries; with an error there are only the two.
  for (const std::string& network : outcome.refused)
    news.ad.waterfall.push_back({.network = network, .state = Response::State::Failed, .errorCode = 204});
  if (error == 0) news.ad.waterfall.push_back({.network = outcome.network, .state = Response::State::Loaded});
  // Filled in for good news too, with code 0. Listeners must go by the event, not by whether there
  // is a message.
  news.failure = {.code = error, .message = fmt::format("error {}", error), .waterfall = news.ad.waterfall};
  // A doubled event reaches the listener twice, but is noted and sent to the phone's side once.
  for (int i = 0; i < (outcome.isToldTwice ? 2 : 1); ++i)
    Answer([hear, news] {
      // Empty as long as nobody has called Listen.
      if (hear) hear(news);
    });
}

}  // namespace game

#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <utility>

#include "adevents/FormatListener.h"
#include "app/Singleton.h"

namespace adevents {

// Tells a collection server of every step in the life of an ad: that it was loaded, shown, clicked and
// closed. A library of its own, which knows nothing of this game. Whoever shows ads starts it once and then
// reports:
//
//   AdEvents::Instance().Init({.configuration = {.server = address}, .phone = phone});
//   AdEvents::Instance().interstitial.ReportAdLoaded(adUnit, ad, 0);
//
// All work is done on a thread of its own, `serial`; what fails costs the event, never the caller.
class AdEvents : public game::Singleton<AdEvents> {
 public:
  struct Start {
    Configuration configuration;
    std::shared_ptr<Phone> phone = std::make_shared<Phone>();
    std::shared_ptr<AdService> ads = nullptr;  // reports the steps itself; without it the game does
    bool isTest = false;                       // another server, and everything in the log
  };

  AdEvents();  // first asked for on the main thread
  ~AdEvents();
  void Init(Start start);  // on the main thread; only the first call counts
  bool HasStarted() const { return _hasInit; }

  // A moment at which the game could show an ad. Before the start it is only remembered.
  void LogAdChance(AdChance chance, const std::string& placement, const std::string& placementId,
                   AdFormat format);
  void LogSlotEvent(int32_t slotId, float value);

  // The phone tells when one of the app's pages appears and disappears. With the last one a session ends,
  // with the next one another begins. Always on the same thread.
  void ActivityStarted();
  void ActivityStopped();

  // Where whoever reports ads may do work of his own: beside the library's, on a thread that begins with the
  // first of it, or on the main thread so many seconds later. From any thread.
  void RunOnDatabaseThread(Looper::Action action) { _database.Post(std::move(action)); }
  static void RunOnMainThread(Looper::Action action, double seconds = 0);

  Settings settings;

 private:
  // In the order in which they need each other.
  Looper _serial{"AdEvents"}, _database{"AdEventsDB"};
  HttpSender _http{_serial};
  DeviceUtils _device{settings, _http};
  AttributionUtils _attribution{settings};
  AdTracker _tracker{settings};
  EventFactory _factory{settings, _device, _attribution, _tracker};
  EventStore _store{settings.log};
  Uploader _uploader{settings, _serial, _http, _store};
  Reporting _reporting{_serial, _tracker, _factory, _uploader};

 public:
  FormatListener interstitial{AdFormat::Interstitial, _reporting};
  FormatListener rewarded{AdFormat::RewardedVideo, _reporting};
  FormatListener banner{AdFormat::Banner, _reporting};
  FormatListener mrec{AdFormat::Mrec, _reporting};
  FormatListener appOpen{AdFormat::Splash, _reporting};

 private:
  void OnSessionStart();
  void OnSessionEnd(double seconds);
  void ReportReturn(int64_t time);

  std::atomic<bool> _hasInit = false;
  int _activityCount = 1;  // the one that started the library
  int64_t _sessionStartedTime = 0;
};

}  // namespace adevents

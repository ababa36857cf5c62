#include "adevents/AdEvents.h"

#include <algorithm>
#include <utility>

#include "app/timers/RoutineUtil.h"
#include "base/Clock.h"
#include "base/DateTime.h"
#include "device/Preferences.h"
#include "tasks/MainThreadTask.h"

namespace adevents {

using engine::Clock;

namespace {

constexpr int64_t deviceInfoMillis = 2'000;
constexpr int64_t storedEventsMillis = 40'000;
constexpr int64_t returnMillis = 500;  // the click may still be on its way

}  // namespace

AdEvents::AdEvents() { game::MainThreadTask::Initialize(); }

AdEvents::~AdEvents() {
  if (_hasInit) _serial.Post([this] { _uploader.KeepRefused(); });
  _serial.Stop();
}

void AdEvents::Init(Start start) {
  if (_hasInit) return;
  settings.isTest = start.isTest;
  settings.isManual = !start.ads;
  settings.log.SuggestLevel(start.isTest ? LogLevel::Debug : LogLevel::Error);
  std::string fileName = EventStore::FileName(start.configuration.databaseName);
  settings.configuration.Set(std::move(start.configuration));
  settings.phone.Set(std::move(start.phone));
  _sessionStartedTime = Clock::UtcMillis();
  _hasInit = true;

  _attribution.LoadCustomerId();
  _attribution.LoadAppsflyerId();
  _device.PrepareFields();

  // Without a folder of the player's nothing is kept.
  if (const auto& folder = engine::Preferences::Folder(); !folder.empty())
    _serial.Post([this, file = folder / fileName, day = engine::DateTime::Today().ToString("yyyy-MM-dd")] {
      _store.Open(file, day);
    });
  if (start.ads)
    for (FormatListener* listener : {&interstitial, &rewarded, &banner, &mrec})
      listener->AutoListen(*start.ads);

  _serial.Post(
      [this] {
        if (auto event = _factory.BuildDeviceInfoEvent()) _uploader.UploadEvent(std::move(*event));
      },
      deviceInfoMillis);
  _serial.Post([this] { _uploader.UploadAllDatabaseEvent(); }, storedEventsMillis);
}

void AdEvents::LogAdChance(AdChance chance, const std::string& placement, const std::string& placementId,
                           AdFormat format) {
  _serial.Post([=, this, isSent = _hasInit.load(), time = Clock::UtcMillis()] {
    _factory.RecordChance(chance, placement);
    if (isSent) _uploader.UploadEvent(_factory.BuildAdChance(chance, placement, placementId, format, time));
  });
}

void AdEvents::LogSlotEvent(int32_t slotId, float value) {
  _serial.Post([=, this, time = Clock::UtcMillis()] {
    _uploader.UploadEvent(_factory.BuildSlotEvent(slotId, value, time));
  });
}

void AdEvents::ActivityStarted() {
  if (!_hasInit) return;
  if (_activityCount++ > 0) return;
  _sessionStartedTime = Clock::UtcMillis();
  OnSessionStart();
}

void AdEvents::ActivityStopped() {
  if (!_hasInit) return;
  _activityCount = std::max(0, _activityCount - 1);
  if (_activityCount > 0) return;
  int64_t now = Clock::UtcMillis();
  OnSessionEnd(static_cast<double>(now - std::exchange(_sessionStartedTime, now)) / 1000);
}

void AdEvents::RunOnMainThread(Looper::Action action, double seconds) {
  game::MainThreadTask::AddTask([action = std::move(action), seconds] {
    if (seconds <= 0) return action();
    game::RoutineUtil::DoDelayRealTimeAction(seconds, action);
  });
}

void AdEvents::OnSessionStart() {
  _device.RefreshGlobalIP();
  auto report = [this, time = Clock::UtcMillis()] { ReportReturn(time); };
  if (!settings.isManual) return _serial.Post(report);
  game::MainThreadTask::AddTask([this, report] { _serial.Post(report, returnMillis); });
}

// The player comes back from the ad that he has clicked.
void AdEvents::ReportReturn(int64_t time) {
  AdTracker::Ad clicked = _tracker.FindClickedAd();
  if (!clicked || clicked->AdReturnTime() >= clicked->ClickedTime()) return;
  clicked->SetAdReturnTime(time);
  _uploader.UploadEvent(_factory.BuildAdEvent(EventName::AdReturn, clicked->adInfo, clicked->adFormat, time));
}

void AdEvents::OnSessionEnd(double seconds) {
  _serial.Post([this, seconds, time = Clock::UtcMillis()] {
    _uploader.UploadEvent(_factory.BuildSessionDurationEvent(seconds, time));
  });
}

}  // namespace adevents

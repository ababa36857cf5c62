#pragma once
#include <cstdint>
#include <string>

#include "adevents/EventFactory.h"
#include "adevents/upload/Uploader.h"

namespace adevents {

// What becomes of a reported step: it changes the ad's record, is written down and sent.
struct Reporting {
  Looper& serial;
  AdTracker& tracker;
  EventFactory& factory;
  Uploader& uploader;
};

// Hears of all ads of one format: from the game, which reports each step, or from the ad service itself. Any
// thread may report, and loses no time over it. Times are milliseconds since 1970; 0 means now.
class FormatListener {
 public:
  FormatListener(AdFormat format, Reporting reporting) : _format(format), _to(reporting) {}

  void ReportAdLoaded(const std::string& adUnit, AdInfo ad, int64_t time);
  void ReportAdLoadedFailed(const std::string& adUnit, LoadFailure failure, int64_t time);
  // These may come before the load has been worked on; they wait for it, three seconds at most.
  void ReportAdDisplayed(const std::string& adUnit, AdInfo ad, int64_t time);
  void ReportAdClicked(const std::string& adUnit, AdInfo ad, int64_t time);
  void ReportAdRewarded(const std::string& adUnit, AdInfo ad, int64_t time);
  void ReportAdClose(const std::string& adUnit, AdInfo ad, int64_t time);

  void AutoListen(AdService& ads);

 private:
  // What has happened to an ad since its load.
  struct Step {
    EventName name;
    void (AdTracker::*change)(const AdInfo&, AdFormat, int64_t);
    AdInfo ad;
    int64_t time;
    int retries = 3;  // while nobody knows the ad
  };
  void ReportStep(Step step, int64_t delayMillis = 0);
  void DoStep(const Step& step);
  void Load(const AdInfo& ad, int64_t time);

  const AdFormat _format;
  const Reporting _to;
};

}  // namespace adevents

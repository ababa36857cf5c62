#include "adevents/FormatListener.h"

#include <utility>

#include "base/Clock.h"

namespace adevents {

namespace {

constexpr int64_t retryMillis = 1000;
constexpr int64_t closeMillis = 1000;  // a click may still be on its way

}  // namespace

void FormatListener::ReportAdLoaded(const std::string&, AdInfo ad, int64_t time) {
  _to.serial.Post([this, ad = std::move(ad), time] { Load(ad, time); });
}

void FormatListener::Load(const AdInfo& ad, int64_t time) {
  AdTracker::Ad loaded = _to.tracker.AddAd(ad, _format, time);
  _to.uploader.UploadEvent(_to.factory.BuildRequestEvent(*loaded, time));
}

void FormatListener::ReportAdLoadedFailed(const std::string& adUnit, LoadFailure failure, int64_t time) {
  _to.serial.Post([this, adUnit, failure = std::move(failure), time] {
    _to.uploader.UploadEvent(_to.factory.BuildRequestFailedEvent(adUnit, _format, failure, time));
  });
}

void FormatListener::ReportAdDisplayed(const std::string&, AdInfo ad, int64_t time) {
  ReportStep({EventName::AdImpression, &AdTracker::SetAdDisplayed, std::move(ad), time});
}
void FormatListener::ReportAdClicked(const std::string&, AdInfo ad, int64_t time) {
  ReportStep({EventName::AdClick, &AdTracker::SetAdClicked, std::move(ad), time});
}
void FormatListener::ReportAdRewarded(const std::string&, AdInfo ad, int64_t time) {
  ReportStep({EventName::AdReward, &AdTracker::SetAdRewarded, std::move(ad), time});
}

void FormatListener::ReportAdClose(const std::string&, AdInfo ad, int64_t) {
  _to.serial.Post([this, ad = std::move(ad)] { _to.tracker.RemoveAd(ad, _format); }, closeMillis);
}

void FormatListener::ReportStep(Step step, int64_t delayMillis) {
  auto tryIt = [this, step = std::move(step)]() mutable {
    bool mayWait = step.retries-- > 0;
    if (mayWait && !_to.tracker.FindAd(step.ad, _format)) return ReportStep(std::move(step), retryMillis);
    DoStep(step);
  };
  _to.serial.Post(std::move(tryIt), delayMillis);
}

void FormatListener::DoStep(const Step& step) {
  (_to.tracker.*step.change)(step.ad, _format, step.time);
  _to.uploader.UploadEvent(_to.factory.BuildAdEvent(step.name, step.ad, _format, step.time));
}

void FormatListener::AutoListen(AdService& ads) {
  auto now = [this](auto report) {
    return [this, report](const std::string& adUnit, const auto& told) {
      (this->*report)(adUnit, told, engine::Clock::UtcMillis());
    };
  };
  AdService::Handlers handlers{.loaded = now(&FormatListener::ReportAdLoaded),
                               .clicked = now(&FormatListener::ReportAdClicked),
                               .loadFailed = now(&FormatListener::ReportAdLoadedFailed)};
  AdService::Told closed = now(&FormatListener::ReportAdClose);
  switch (_format) {
    case AdFormat::RewardedVideo:
      handlers.rewarded = now(&FormatListener::ReportAdRewarded);
      [[fallthrough]];
    case AdFormat::Interstitial:
      handlers.displayed = now(&FormatListener::ReportAdDisplayed);
      handlers.hidden = closed;
      break;
    case AdFormat::Banner:  // is shown as soon as it is there
      handlers.loaded = [this](const std::string&, const AdInfo& ad) {
        _to.serial.Post([this, ad, time = engine::Clock::UtcMillis()] {
          Load(ad, time);
          DoStep({EventName::AdImpression, &AdTracker::SetAdDisplayed, ad, time});
        });
      };
      handlers.collapsed = closed;
      break;
    case AdFormat::Mrec:  // nobody tells when it is shown, only that it was paid
      handlers.revenuePaid = now(&FormatListener::ReportAdDisplayed);
      handlers.collapsed = closed;
      break;
    default:  // the game alone knows of the others
      return;
  }
  ads.Listen(_format, std::move(handlers));
}

}  // namespace adevents

#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "adevents/AdInfo.h"
#include "state/records/AdFacts.h"
#include "tasks/MainThreadTask.h"

namespace game {

// An ad as its service describes it at the moment of one event.
struct AdInfo : adevents::AdInfo {
  int64_t time = 0;  // of the event, in milliseconds since 1970

  AdFacts Facts() const;  // for the reports
};

enum class AdEvent { Loaded, LoadFailed, Displayed, DisplayFailed, Paid, Clicked, Rewarded, Hidden };

// What the networks answered, for the reports.
std::vector<AdAnswer> AnswersOf(const std::vector<adevents::NetworkResponse>& waterfall);
bool IsGoogle(std::string_view network);  // one of its several names

struct AdNews {
  AdEvent event;
  AdInfo ad;                           // of a failed load: its unit alone
  adevents::LoadFailure failure = {};  // of the two events that are one
};

// The ad services, which lie outside of the game. None of them answers inside a call, and their news may come
// on any thread. A unit is a name under which a service sells one place for ads.
class AdServices {
 public:
  using Hear = std::function<void(const AdNews&)>;

  class FullScreen {
   public:
    virtual ~FullScreen() = default;
    virtual void Listen(Hear hear) = 0;
    virtual void Load(const std::string& unit) = 0;
    virtual bool IsReady(const std::string& unit) = 0;
    virtual void Show(const std::string& unit, std::string_view placement) = 0;
    virtual void SetExtra(const std::string& unit, std::string_view name, const std::string& value) = 0;
  };
  class Banners {
   public:
    virtual ~Banners() = default;
    virtual void Listen(Hear hear) = 0;
    virtual void Create(const std::string& unit, std::string_view placement) = 0;  // at the bottom centre
    virtual void LoadAgain(const std::string& unit) = 0;                           // another ad in its place
    virtual void Show(const std::string& unit) = 0;
    virtual void Hide(const std::string& unit) = 0;
    virtual void Remove(const std::string& unit) = 0;  // until it is created again
    virtual void RefreshByItself(const std::string& unit, bool isOn) = 0;
    virtual void SetExtra(const std::string& unit, std::string_view name, const std::string& value) = 0;
  };
  // One network's ad that is loaded without the others. It is gone with its object.
  class DirectAd {
   public:
    virtual ~DirectAd() = default;
    virtual bool CanShow() const = 0;
    virtual void Show() = 0;
  };
  using DirectLoaded = std::function<void(std::shared_ptr<DirectAd> ad, const std::string& error)>;
  // A network may offer an ad before the others are asked.
  struct OfferWanted {
    std::string slot;
    int width, height;
    bool isVideo;
  };
  using Offered = std::function<void(bool isOffer, const std::string& answer)>;
  struct Account {
    std::string key, offersKey, userId;
    std::map<std::string, std::string> extras;
    bool isTalkative = false;  // everything in the service's own log
  };

  virtual ~AdServices() = default;
  virtual void Start(const Account& account, std::function<void()> ready) = 0;
  virtual void Mute() = 0;
  virtual FullScreen& Videos() = 0;
  virtual FullScreen& Interstitials() = 0;
  virtual Banners& BannerAds() = 0;
  virtual void AskOffer(const OfferWanted& wanted, Offered offered) = 0;
  virtual void StartDirect(std::function<void()> ready) = 0;
  virtual void LoadDirect(const std::string& unit, DirectLoaded loaded, Hear hear) = 0;
};

// The same callback for any thread: what it does is done on the main thread, in the order of the calls.
template <class... Args>
std::function<void(Args...)> OnMainThread(std::function<void(Args...)> hear) {
  return [hear = std::move(hear)](Args... args) {
    if (MainThreadTask::IsMainThread()) return hear(args...);
    MainThreadTask::AddTask([hear, ... kept = std::decay_t<Args>(args)] { hear(kept...); });
  };
}

}  // namespace game

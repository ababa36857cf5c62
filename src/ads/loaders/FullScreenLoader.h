#pragma once
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "adevents/AdEvents.h"
#include "ads/AdFlow.h"
#include "ads/loaders/Ladder.h"
#include "ads/services/AdLog.h"
#include "ads/services/AdServices.h"
#include "base/Task.h"

namespace game {

// Loads and shows the ads of one format that fill the screen. Usually there is a list of units, each loaded
// on its own; where the remote configuration wants it, a ladder of units stands in for the list.
//
// A service may keep silent, answer twice or too late. Whatever it says about a show counts once, and only
// after it has said that the ad is on the screen.
class FullScreenLoader : private Ladder::Loader {
 public:
  struct Words {
    AdKind kind;
    std::string_view placement;
    std::string_view load, loadFinished, shown, notShown, clicked, closed;  // events
    std::string_view steps;                                                 // developers' events begin so
    std::string_view rules, ecpm;                                           // remote configuration's events
    std::string_view unitsPath, markedUnitPath, slotPath;                   // settings
    std::string_view unit, markedUnit;                                      // where there are none
    adevents::FormatListener adevents::AdEvents::*listener;
    double firstLoad;  // seconds after the service is ready
    AdLog log;
    std::string_view loadsList, isLoaded, isLoading, isMissing, isShown;  // lines in it
  };

  FullScreenLoader(const Words& words, const Ladder::Words& ladder, AdServices::FullScreen& ads,
                   AdServices& services, AdFlow& flow);
  virtual ~FullScreenLoader() = default;
  virtual void Begin();  // the service is ready
  void Load();
  virtual bool Provide() = 0;  // whether there is one to show; loads what is missing
  bool Show();                 // false: there is nothing to show

 protected:
  struct Unit {
    bool isLoading = false, isLoaded = false;
    int failures = 0, retry = 0;
    std::string requestId;  // the same for an ad's whole life
  };

  virtual void LoadList() = 0;
  virtual std::string Entrance() const = 0;
  virtual void AfterLoad(const AdInfo&) {}
  virtual void AfterFailure(const std::string& /*unit*/) {}
  virtual void AfterShow(const AdInfo&) {}
  virtual void AfterNoShow() {}
  virtual void AfterClick(const AdInfo&) {}
  virtual void AfterReward(const AdInfo&) {}
  virtual void AfterClose(const std::string& /*unit*/) {}
  virtual void AfterRevenue(const AdInfo& ad, std::string_view text) = 0;

  // Units that are loaded and shown beside all others: the ladder doesn't hear of them.
  virtual bool IsApart(const std::string& /*unit*/) const { return false; }

  void NoteLoad();
  void LoadUnit(const std::string& unit) override;
  bool IsUnitReady(const std::string& unit) override { return _ads.IsReady(unit); }
  bool UsesLadder() const;
  bool CheckLoaded(const std::string& unit);
  bool IsWanted(const std::string& unit);  // neither loaded nor on its way
  bool ShowFirst(const std::vector<std::string>& units);
  const AdLog& Log() const { return _words.log; }
  const Ladder& CurrentLadder() const { return _ladder; }
  adevents::FormatListener& Listener() const { return adevents::AdEvents::Instance().*_words.listener; }

  AdFlow& _flow;
  std::vector<std::string> _list;
  std::map<std::string, Unit> _units;
  engine::Tasks _tasks;

 private:
  void ShowUnit(const std::string& unit);
  bool IsOnLadder(const std::string& unit) const { return UsesLadder() && !IsApart(unit); }
  void Hear(const AdNews& news);
  void Loaded(AdInfo ad);
  void LoadFailed(const std::string& name, const adevents::LoadFailure& failure);
  void Displayed(const AdInfo& ad);
  void DisplayFailed(const AdInfo& ad, std::string_view why);
  void Paid(const AdInfo& ad);
  void Clicked(const AdInfo& ad);
  void Hidden(const AdInfo& ad);
  int64_t LoadMillis() const override;
  // The reports of videos name the ad only where something went on with it.
  void TellBriefly(std::string_view event, const engine::Json& values, const AdInfo& ad) const;

  const Words& _words;
  AdServices::FullScreen& _ads;
  AdServices& _services;
  Ladder _ladder;
  bool _hasBegun = false, _usesLadder = false, _hasAskedOffer = false;
  int64_t _loadStarted = 0, _displayedTime = 0;
  std::string _shown;        // the unit whose ad was asked for last
  std::string _requestId;    // of the ad on the screen
  std::set<AdEvent> _heard;  // about it
};

}  // namespace game

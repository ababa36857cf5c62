#pragma once
#include <cstdint>
#include <string_view>

#include "base/DateTime.h"
#include "base/Json.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// What the reports want to hear besides plain events.
class Analytics : public Neighbour<Analytics> {
 public:
  static int64_t NowMillis() { return engine::DateTime::Now().Stamp(); }

  virtual void SaveLastOpenAppTime() {}
  virtual void CheckRetention() {}
  virtual void LogAbilityGradeChange(int /*oldGrade*/) {}
  virtual void SetNewUserAbilityGradeTag(int /*grade*/) {}
  virtual void LogNewUserAbility(float /*score*/) {}

  // Whether the player came through an advertisement.
  virtual bool IsNonOrganic() { return false; }
  // The list of milestones to tell the networks has changed.
  virtual void UpdatePostbacks() {}

  // The player has agreed: the trackers may start. Starting them again does nothing.
  virtual void StartTrackers() {}
  virtual void LimitDataUse(bool /*isLimited*/) {}
  virtual void LogFlurry(std::string_view /*name*/) {}

  virtual void FirstGameEvent(std::string_view /*name*/, const engine::Json& /*values*/) {}
  // One after the other while the game starts, the first before everything else.
  virtual void InitDeviceIds() {}
  virtual void SendLikeKillInterstitial() {}  // an ad that may have made the player leave
  virtual void LogAppOpenLastKill() {}
  virtual void LogPushSwitch() {}

  virtual void LogLaunchFromPush(std::string_view /*data*/) {}  // the player came through a notification

  // An event that also says how far the player is with the mini games.
  virtual void EventWithMiniGameState(std::string_view /*name*/, const engine::Json& /*values*/) {}
};

// Where the game's own reports go: records with a name and values, for our own servers.
class ReportChannel : public Neighbour<ReportChannel> {
 public:
  virtual void Submit(std::string_view name, const engine::Json& parameters);  // null: without values
  virtual void SubmitAd(std::string_view json, std::string_view adChance);
  virtual void SubmitBannerReturn(std::string_view json, std::string_view adChance);
  virtual void SubmitBase() {}
};

}  // namespace game

#pragma once
#include <cstdint>
#include <string>

#include "state/neighbours/Neighbour.h"

namespace game {

// The advertisement in the words of whoever showed it; "" for what nobody has told in this run.
struct InstallOrigin {
  std::string media, channel, agency, site, account;
  std::string campaign, campaignId, adset, adsetId, adId;
  int64_t installTime = 0;  // milliseconds since 1970
};

// Through which advertisement the player came to the game, if any. It decides which mini game is announced.
class InstallSource : public Neighbour<InstallSource> {
 public:
  virtual bool IsNonOrganic() { return false; }  // came through one
  virtual std::string GetMediaSource() { return ""; }
  virtual std::string GetMaterialName() { return ""; }
  virtual std::string GetMaterialType() { return ""; }
  virtual std::string GetMatchedMiniGame() { return ""; }
  virtual void CompleteConversion() {}  // who hasn't come through one by now came alone

  virtual InstallOrigin Origin() { return {}; }  // any thread may ask
};

}  // namespace game

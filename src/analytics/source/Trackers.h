#pragma once
#include <string_view>

#include "app/Singleton.h"
#include "base/Json.h"

namespace game {

// The tracking services, as the game sees them. None of them starts before the player has agreed; what they
// would have been told until then is lost, but for purchases.
class Trackers : public Singleton<Trackers> {
 public:
  void Start();  // again: does nothing
  bool HasAppsFlyer() const { return _hasAppsFlyer; }

  void TellAppsFlyer(std::string_view event, const engine::Json& values = {});
  void TellFlurry(std::string_view event) const;
  // What ads have earned counts as a purchase. It waits, also for the next start, until Facebook is there.
  void TellPurchase(float dollars);

 private:
  void StartAppsFlyer();
  static void TellWaitingPurchases();
  static void ReportPurchase(float dollars);

  bool _hasAppsFlyer = false, _hasFlurry = false, _hasFacebook = false;
};

}  // namespace game

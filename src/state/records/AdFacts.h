#pragma once
#include <string>

namespace game {

// The numbers and names stand in the reports.
enum class AdKind { none, rewardedvideo, interstitial, banner, splash };
enum class AdStep { request_summary, ad_chance, ad_impression, ad_click, ad_return, ad_reward };

// What a network says about one ad.
struct AdFacts {
  std::string unit;
  std::string format;
  std::string network, networkUnit, placement;
  std::string requestId;  // the same for an ad's whole life
  double revenue = 0;
};

// Under which names the networks know this game.
struct AdReportsSetup {
  std::string appInstanceId;  // may be empty at the start
  std::string verveAppName = "Tavrinplay_A";
  std::string mintegralAppId;
  std::string amazonAdUnitId, amazonSlotId;  // the one stands for the other there
  bool isTest = false;
};

}  // namespace game

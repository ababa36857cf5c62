#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game {

// The numbers and names stand in the reports.
enum class AdKind { none, rewardedvideo, interstitial, banner, splash };
enum class AdStep { request_summary, ad_chance, ad_impression, ad_click, ad_return, ad_reward };

// What one network answered when an ad was looked for.
struct AdAnswer {
  enum class State { NotAsked, Loaded, Failed };
  struct Error {
    std::string name, message, details;
  };
  std::string network, adapterVersion;
  State state = State::NotAsked;
  int64_t millis = 0;  // that it took
  std::optional<Error> error;
};

// What a network says about one ad.
struct AdFacts {
  std::string unit;
  std::string format;
  std::string network, networkUnit, placement;
  std::string requestId;  // the same for an ad's whole life
  double revenue = 0;
  std::vector<AdAnswer> answers;  // in the order in which the networks were asked
};

}  // namespace game

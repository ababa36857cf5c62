#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "base/Fields.h"

namespace game {

// Under which names our servers know the networks that ads come from, and their ads.
class AdNetworks {
 public:
  // What each network calls this game.
  struct Accounts {
    std::string unityGame, smaatoPublisher;
    std::string amazonBanner, amazonInterstitial, amazonReward;
    std::string partnerPath;  // begins the placements that a partner sells
    Fields(unityGame, smaatoPublisher, amazonBanner, amazonInterstitial, amazonReward, partnerPath)
  };
  explicit AdNetworks(Accounts accounts = {}) : _accounts(std::move(accounts)) {}

  static AdNetworks OfThisGame();  // as the phone's settings name them

  // `network` and `placement` as the ad brought them.
  std::string Name(std::string_view network, std::string_view placement) const;
  std::string AdId(std::string_view network, std::string_view placement, std::string_view unit,
                   std::string_view format) const;

 private:
  std::string FindName(std::string_view network, std::string_view placement) const;
  std::string FindAdId(std::string_view network, std::string placement, std::string_view unit,
                       std::string_view format) const;
  bool IsPartners(std::string_view placement) const;
  Accounts _accounts;
};

}  // namespace game

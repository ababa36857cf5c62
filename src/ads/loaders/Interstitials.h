#pragma once
#include <string>

#include "ads/loaders/FullScreenLoader.h"

namespace game {

// Ads between two screens. What failed to load is asked for again when somebody wants one.
class Interstitials : public FullScreenLoader {
 public:
  Interstitials(AdServices& services, AdFlow& flow);
  bool Provide() override;

 private:
  void LoadList() override;
  std::string Entrance() const override { return _flow.AdEntrance(); }
  void AfterShow(const AdInfo& ad) override;
  void AfterNoShow() override;
  void AfterClose(const std::string& unit) override;
  void AfterRevenue(const AdInfo& ad, std::string_view text) override;
};

}  // namespace game

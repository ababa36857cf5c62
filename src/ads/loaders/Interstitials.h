#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "ads/loaders/FullScreenLoader.h"

namespace game {

// Ads between two screens. What failed to load is asked for again when somebody wants one. Short ones, of
// five seconds, have units of their own, which nobody loads before they are asked for.
class Interstitials : public FullScreenLoader {
 public:
  Interstitials(AdServices& services, AdFlow& flow);
  void Begin() override;
  bool Provide() override;
  bool ProvideShort();
  bool ShowShort() { return ShowFirst(_short); }

 private:
  int CountLoaded(const std::vector<std::string>& units);
  void LoadList() override { LoadUnits(_list); }
  void LoadUnits(const std::vector<std::string>& units);
  bool IsApart(const std::string& unit) const override;
  std::string Entrance() const override { return _flow.AdEntrance(); }
  void AfterShow(const AdInfo& ad) override;
  void AfterNoShow() override;
  void AfterClose(const std::string& unit) override;
  void AfterRevenue(const AdInfo& ad, std::string_view text) override;

  std::vector<std::string> _short;
};

}  // namespace game

#pragma once
#include <string>
#include <string_view>

#include "ads/VideoRecords.h"
#include "ads/loaders/FullScreenLoader.h"

namespace game {

// Videos that the player watches for something. What failed to load is tried again by itself, later each
// time.
class RewardedVideos : public FullScreenLoader {
 public:
  RewardedVideos(AdServices& services, AdFlow& flow);
  bool Provide() override;

 private:
  void LoadList() override;
  void LoadNow(const std::string& unit, std::string_view reason);
  void LoadSoon(const std::string& unit, std::string_view reason);
  std::string Entrance() const override { return _flow.VideoEntrance(); }
  void AfterLoad(const AdInfo& ad) override;
  void AfterFailure(const std::string& unit) override;
  void AfterShow(const AdInfo& ad) override;
  void AfterNoShow() override { _flow.VideoFailed(); }
  void AfterClick(const AdInfo& ad) override;
  void AfterReward(const AdInfo&) override { _flow.VideoEarned(); }
  void AfterClose(const std::string& unit) override;
  void AfterRevenue(const AdInfo& ad, std::string_view text) override;

  VideoRecords _records;
};

}  // namespace game

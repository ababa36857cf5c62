#include <gtest/gtest.h>

#include "host/LocalHost.h"
#include "host/topics/VantorConfig.h"

using namespace game;
using engine::Json;

namespace {

// A phone with these topics.
class WithTopics {
 public:
  explicit WithTopics(std::string_view topics) : _host(Json::Object({{"topics", Json::Parse(topics)}})) {
    Host::Use(&_host);
  }
  ~WithTopics() {
    Host::Use(nullptr);
    VantorConfig::Reset();
  }

 private:
  LocalHost _host;
};

}  // namespace

TEST(MainGameTopics, AMalformedListCostsItsGroupAndNothingElse) {
  WithTopics host(R"({"topic-8fu9e8567": {
      "strategy_mode": {"mode": "topic_config"},
      "ice_block_general_strategy": {"score_list": [100, 200], "step_gap": ["few"]},
      "ice_block_feature_strategy": "{\"cycle\":[0,1],\"first_ice_block_score_ratio\":0.5}"}})");
  auto& ice = *VantorConfig::Instance().IceBlockStrategyConfig();
  EXPECT_TRUE(ice.isNewMode);
  EXPECT_EQ(ice.score_list, (std::vector<float>{3000, 4000, 5000, 7500, 10000, 25000, 40000}));
  EXPECT_EQ(ice.cycle, (std::vector<int>{0, 1}));
}

#include <chrono>
#include <thread>

#include "Eventually.h"
#include "adevents/records/GEvent.h"
#include "ads/FreshAds.h"
#include "engine/Server.h"

using namespace game;
using engine::World;

// The server must be able to tell which click and which reward belong to which ad, also when another one has
// been loaded meanwhile.
TEST_F(FreshAds, ACollectionServerHearsOfAVideosWholeLife) {
  Server server;
  server.answers["/api/v1/g_event?gdpr=0"] = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
  server.Start();
  auto heard = [&server] {
    Lines lines;
    for (const std::string& asked : server.AllAsked()) {
      adevents::GEvent event = adevents::Deserialize(asked.substr(asked.find("\r\n\r\n") + 4));
      if (event.appInstanceId == "copy-1" && event.Meta().adFormat == "rewardedvideo")
        lines.push_back(event.eventName + " " + event.requestId);
    }
    return lines;
  };
  Open({{"3c00000000000001", {{.load = -1}}},
        {"later", {{.load = 3000}}},
        {"*", {{.isClicked = true, .away = 2}, {.load = -1}}}},
       fmt::format(R"({{"config":{{"Deployment.AdEventsServer":"{}",
                                   "Application.AppLovinUnit.Reward":["first","later"]}}}})",
                   server.Address("")));
  Ads::Get().PlayVideo(
      VideoReward::SecondChance, [] {}, [] {});
  World::Pass(12);
  Eventually([&] { return heard().size() >= 6; });
  Lines lines = heard();
  ASSERT_EQ(lines.size(), 6u) << fmt::format("{}", fmt::join(lines, ", "));
  std::string id = lines[0].substr(lines[0].find(' '));
  std::erase_if(lines, [&](const std::string& line) { return !line.ends_with(id); });
  std::ranges::sort(lines);
  EXPECT_EQ(lines, (Lines{"ad_click" + id, "ad_impression" + id, "ad_return" + id, "ad_reward" + id,
                          "request_summary" + id}));
}

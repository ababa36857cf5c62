#include <gtest/gtest.h>

#include "adevents/facts/DeviceUtils.h"
#include "adevents/records/GEvent.h"
#include "adevents/records/Names.h"
#include "adevents/tracking/AdTracker.h"

using namespace adevents;
using namespace std::string_literals;

TEST(AdRecord, LooksOnTheWireAsTheServerReadsIt) {
  GEvent event{.eventType = 0, .timeZone = -1};
  GEventMeta& meta = event.Meta();
  meta.duration = -1;
  meta.ecpm = -1;
  meta.extra.Set("a", "x");
  meta.extra.Set("a", "b");
  std::string minusOne = "\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01";
  std::string wire = "\x18\x00\x28"s + minusOne + "\xc2\x02\x1d\x38"s + minusOne +
                     "\x49\x00\x00\x00\x00\x00\x00\xf0\xbf\x82\x01\x06\x0a\x01\x61\x12\x01\x62"s;
  EXPECT_EQ(Serialize(event), wire);

  std::string newer = wire + "\x98\x06\x05"s;  // a member that this version doesn't know
  GEvent read = Deserialize(newer);
  EXPECT_EQ(read.eventType, 0u);
  EXPECT_EQ(read.timeZone, -1);
  EXPECT_EQ(read.Meta().duration, -1);
  EXPECT_EQ(read.Meta().extra.Get("a"), "b");
  EXPECT_EQ(Serialize(read), newer);
  for (size_t length : {1, 5, 17, 30}) EXPECT_THROW(Deserialize(wire.substr(0, length)), std::runtime_error);
}

TEST(AdRecord, KnowsEachNetworkUnderOneName) {
  for (auto [name, known] :
       std::initializer_list<std::pair<const char*, const char*>>{{"Google AdMob", "admob"},
                                                                  {"Google Ad Manager", "dfp"},
                                                                  {"DT Exchange", "inneractive"},
                                                                  {"Liftoff Monetize", "vungle"},
                                                                  {"Verve", "pubnative"},
                                                                  {"AppLovin", "applovin"},
                                                                  {"Pangle", "pangle"},
                                                                  {"", ""}})
    EXPECT_EQ(NetworkName(name), known);
  for (auto [label, format] :
       std::initializer_list<std::pair<const char*, AdFormat>>{{"BANNER", AdFormat::Banner},
                                                               {"NATIVE", AdFormat::Native},
                                                               {"MREC", AdFormat::Mrec},
                                                               {"INTER", AdFormat::Interstitial},
                                                               {"REWARDED", AdFormat::RewardedVideo},
                                                               {"APPOPEN", AdFormat::Splash}})
    EXPECT_EQ(FormatOf(label), format) << label;
  EXPECT_EQ(TypeOf(EventName::AdReward), 5u);
  EXPECT_EQ(TypeOf(EventName::DeviceEvent), 7u);
  EXPECT_EQ(ErrorName(204), "NoFill");
  EXPECT_EQ(ErrorName(7), "7");
}

TEST(AdRecord, DescribesThePhone) {
  DeviceFacts phone = DeviceUtils::Judge({.simCountry = "us",
                                          .localeCountry = "de",
                                          .screenWidth = 1080,
                                          .screenHeight = 2400,
                                          .dotsPerInch = 400});
  EXPECT_EQ(phone.deviceType + phone.country + phone.countrySource, "PhoneUSsim");
  DeviceFacts pad = DeviceUtils::Judge(
      {.localeCountry = "de", .screenWidth = 420, .screenHeight = 560, .dotsPerInch = 100});
  EXPECT_EQ(pad.deviceType + pad.country + pad.countrySource, "PadDEsetting");
  for (auto [version, browser] : std::initializer_list<std::pair<const char*, const char*>>{
           {"8.1.0", " Chrome/78."}, {"8.0.0", " Chrome/77."}, {"14", " Chrome/57."}, {"", " Chrome/87."}})
    EXPECT_NE(DeviceUtils::UserAgent(version, "M", "B").find(browser), std::string::npos) << version;
}

TEST(AdRecord, EachReturnBelongsToTheClickBeforeIt) {
  WrapAd ad({}, AdFormat::Interstitial, 1);
  ad.SetAdReturnTime(50);
  EXPECT_EQ(ad.TakeAdReturnDuration(), -1);
  ad.SetClicked(100);
  ad.SetClicked(300);
  ad.SetAdReturnTime(250);
  EXPECT_EQ(ad.TakeAdReturnDuration(), 150);
  ad.SetAdReturnTime(400);
  EXPECT_EQ(ad.TakeAdReturnDuration(), 100);
  EXPECT_EQ(ad.TakeAdReturnDuration(), -1);
}

TEST(AdRecord, FindsTheNewestAndForgetsOldBanners) {
  Settings settings;
  AdTracker tracker(settings);
  auto banner = [](int number) { return AdInfo{.adUnit = "b", .revenue = static_cast<double>(number)}; };
  for (int i = 0; i < 100; ++i) {
    tracker.AddAd(banner(i), AdFormat::Banner, i + 1);
    if (i == 3) tracker.SetAdClicked(banner(3), AdFormat::Banner, 5);
  }
  EXPECT_TRUE(tracker.FindAd(banner(99), AdFormat::Banner));
  EXPECT_TRUE(tracker.FindAd(banner(84), AdFormat::Banner));
  EXPECT_FALSE(tracker.FindAd(banner(83), AdFormat::Banner));
  EXPECT_TRUE(tracker.FindAd(banner(3), AdFormat::Banner));  // the player may still come back from it

  auto older = tracker.AddAd(banner(1), AdFormat::Mrec, 1),
       newer = tracker.AddAd(banner(1), AdFormat::Mrec, 2);
  EXPECT_EQ(tracker.FindAd(banner(1), AdFormat::Mrec), newer);
  tracker.RemoveAd(banner(1), AdFormat::Mrec);
  EXPECT_EQ(tracker.FindAd(banner(1), AdFormat::Mrec, AdTracker::Order::OldestFirst), newer);
  tracker.SetAdClicked(banner(7), AdFormat::Mrec, 9);  // nobody knows this one
  EXPECT_FALSE(tracker.FindClickedAd());
}

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "base/Fields.h"

using namespace engine;

namespace {

enum class Tide { Low, High };

struct Shell {
  int size = 3;
  float shine = 0.2f;
  Fields(size, shine)
};

struct Beach {
  std::string name = "Bay";
  bool switch_ = true;
  Tide tide = Tide::High;
  std::vector<Shell> shells;
  std::map<int, std::string> days;
  std::optional<double> wind;
  std::vector<std::vector<int>> rows;
  Fields(name, switch_, As(tide, "high_water"), shells, days, wind, rows)
};

}  // namespace

TEST(Fields, ARecordComesBackFromItsText) {
  Beach beach{.name = "Cove \"N\"\n",
              .tide = Tide::Low,
              .shells = {{}, {7, 1}},
              .days = {{2, "two"}},
              .rows = {{1, 2}, {}}};
  std::string text = ToJson(beach).Text();
  EXPECT_EQ(
      text,
      R"({"name":"Cove \"N\"\n","switch":true,"high_water":0,"shells":[{"size":3,"shine":0.2},{"size":7,"shine":1.0}],)"
      R"("days":{"2":"two"},"wind":null,"rows":[[1,2],[]]})");
  Beach read;
  ASSERT_TRUE(FromText(text, read));
  EXPECT_EQ(ToJson(read), ToJson(beach));
}

TEST(Fields, WhatDoesNotFitKeepsItsDefault) {
  Beach beach;
  ASSERT_TRUE(FromText(R"({"name":5,"switch":"no","shells":[{"size":"big"}],"unknown":1})", beach));
  EXPECT_EQ(beach.name, "Bay");
  EXPECT_TRUE(beach.switch_);
  ASSERT_EQ(beach.shells.size(), 1u);
  EXPECT_EQ(beach.shells[0].size, 3);
  EXPECT_FALSE(FromText("{\"name\":", beach));
  EXPECT_FALSE(FromText("[1]", beach));
}

TEST(JsonText, HasLimits) {
  Json json;
  EXPECT_TRUE(Json::TryParse(std::string(400, '[') + std::string(400, ']'), json));
  EXPECT_FALSE(Json::TryParse(std::string(200'000, '['), json));
  EXPECT_THROW(Json::Parse(std::string(1000, '[') + std::string(1000, ']')), JsonError);

  ASSERT_TRUE(Json::TryParse(R"({"a": 1, "b": 2, "a": 3, "c": 4, "b": 5})", json));
  EXPECT_EQ(json.Text(), R"({"a":3,"b":5,"c":4})");
  std::string large = "{\"first\": 1";
  for (int i = 0; i < 100'000; ++i) large += fmt::format(", \"{}\": {}", i, i);
  ASSERT_TRUE(Json::TryParse(large + "}", json));  // in a moment, not in half a minute
  EXPECT_EQ(json.Size(), 100'001u);
}

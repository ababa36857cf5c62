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

#include <gtest/gtest.h>

#include <array>
#include <limits>
#include <map>

#include "base/Random.h"

using engine::Random;

TEST(RandomTest, TheSameSeedGivesTheSameRoundEverywhere) {
  // A script that was recorded on another machine counts on these.
  Random random(2026);
  std::array<int, 6> rows;
  for (int& row : rows) row = random.Int(1, 4);
  std::array<int, 8> order{0, 1, 2, 3, 4, 5, 6, 7};
  random.Shuffle(order);
  EXPECT_EQ(rows, (std::array{4, 2, 3, 3, 2, 4}));
  EXPECT_EQ(order, (std::array{5, 0, 3, 1, 7, 2, 4, 6}));
}

TEST(RandomTest, EveryNumberAndEveryOrderIsEquallyLikely) {
  Random random(1);
  std::map<int, int> numbers;
  std::map<std::array<int, 3>, int> orders;
  for (int i = 0; i < 60000; ++i) {
    ++numbers[random.Int(-2, 3)];
    std::array order{1, 2, 3};
    random.Shuffle(order);
    ++orders[order];
  }
  ASSERT_EQ(numbers.size(), 6u);
  ASSERT_EQ(orders.size(), 6u);
  for (auto& [number, times] : numbers) EXPECT_NEAR(times, 10000, 500) << number;
  for (auto& [order, times] : orders) EXPECT_NEAR(times, 10000, 500);
}

TEST(RandomTest, KeepsToItsBounds) {
  Random random(5);
  EXPECT_EQ(random.Int(3, 3), 3);
  for (int i = 0; i < 1000; ++i) {
    double real = random.Real(0.5, 0.75);
    EXPECT_TRUE(real >= 0.5 && real < 0.75);
  }
  int lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
  bool below = false, above = false;
  for (int i = 0; i < 100; ++i) {
    int number = random.Int(lowest, highest);
    below |= number < -1000000000;
    above |= number > 1000000000;
  }
  EXPECT_TRUE(below && above);
}

#include <gtest/gtest.h>

#include "minigames/bike/Ride.h"

namespace game {

using enum Ride::Doing;

TEST(Bike, TheLeverDecidesWhatThePuffinDoes) {
  struct Case {
    float at, lever;
    Ride::Doing doing;
  };
  for (auto [at, lever, doing] : {Case{200, 4, Waits},
                                  {200, 356, Waits},
                                  {200, 6, Treads},
                                  {100, 0, Rides},
                                  {200, 29.9f, Treads},
                                  {200, 30, RollsBack},
                                  {0, 119, RollsBack},
                                  {0, 120, Rides},
                                  {-219, 30, RollsBack},
                                  {-220, 30, Falls},
                                  {-220, 10, Rides}}) {
    Ride ride(at);
    EXPECT_EQ(ride.Move(lever, 0.1f), doing) << "at " << at << ", lever " << lever;
  }
}

TEST(Bike, FromTheLightToTheEdgeItTakesTheConfiguredSeconds) {
  for (auto [seconds, expected] : {std::pair{10.0f, 10.0f}, {0, 2.8f}}) {
    Ride ride(Ride::light);
    ride.SetSeconds(seconds);
    float passed = 0;
    while (ride.Move(45, 0.01f) != Falls) passed += 0.01f;
    EXPECT_NEAR(passed, expected, 0.02f);
    EXPECT_EQ(ride.Share(), 0);
  }
}

}  // namespace game

#include <gtest/gtest.h>

#include "minigames/LeverFixture.h"
#include "minigames/bike/Ride.h"
#include "state/PlayerProfile.h"

namespace game {

using enum Ride::Doing;

namespace {

// A round in which the world stands still; from the light to the edge he rolls for ten seconds.
struct BikeRound : LeverFixture {
  void SetUp() override {
    LeverFixture::SetUp();
    Open("SaveCarScene", MiniGameType::Bike, "topic-8v0g3hutj",
         R"({"game_mode": "speed", "countdown_time": 60, "bob_hp_time": 10})");
  }
  static bool IsShown(std::string_view part) { return Screen().Owner().Part(part).IsShown(); }
};

}  // namespace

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

TEST_F(BikeRound, ItBeginsWhenHeHasReachedTheLight) {
  Pass(1);
  EXPECT_TRUE(PlayerProfile::IsMoveLocked);
  Pass(2);
  EXPECT_FALSE(PlayerProfile::IsMoveLocked);
  EXPECT_FALSE(IsShown("jetty")) << "it has broken behind him";
  EXPECT_TRUE(IsShown("fish1"));
}

TEST_F(BikeRound, HeRollsBackIntoTheWater) {
  Pass(3);
  TheLever().Hold(40);
  Pass(9.8);
  EXPECT_EQ(Story().Decided(), Ending::None);
  Pass(0.4);
  EXPECT_EQ(Story().Decided(), Ending::Lost);
  Pass(3);
  EXPECT_TRUE(IsShown("fail"));
}

TEST_F(BikeRound, AGreenLightSavesHimEvenFromALeverThatIsStuck) {
  Pass(58);
  TheLever().Hold(40);
  Pass(6);
  EXPECT_EQ(Story().Decided(), Ending::Won);
  EXPECT_FALSE(IsShown("pass")) << "he waits for a level lever";
  Pass(9);
  EXPECT_TRUE(IsShown("pass"));
}

}  // namespace game

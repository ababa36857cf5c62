#include "modes/minigames/LeverGrowth.h"

#include "modes/journey/InsertedRound.h"

namespace game {

namespace {

const RemoteRecord<LevelGrowth> byLevel{
    "topic-8ujbo7629", [](const Topic& topic) { return topic.Whole<LevelGrowth>("lv_growth_base"); }};
const RemoteRecord<LevelGrowth> byLevelOnJourney{
    "topic-8yyxm6qsp", [](const Topic& topic) { return topic.Whole<LevelGrowth>("lv_difficulty_strategy"); }};
const RemoteRecord<PlaceGrowth> byPlace{
    "topic-8ukotcera", [](const Topic& topic) { return topic.Whole<PlaceGrowth>("chapter_growth_base"); }};

}  // namespace

const LevelGrowth& LevelGrowth::Now() {
  return InsertedRound::Instance().IsOn() ? *byLevelOnJourney : *byLevel;
}

// On the journey the games have no order, and so nothing grows with it.
const PlaceGrowth& PlaceGrowth::Now() {
  static const PlaceGrowth none;
  return InsertedRound::Instance().IsOn() ? none : *byPlace;
}

}  // namespace game

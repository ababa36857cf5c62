#include "minigames/lever/RoundFigures.h"

#include "modes/minigames/MiniGameHub.h"

namespace game {

namespace {

using Data = MiniGameRunTimeData;
struct Fifth {
  float Data::*way, Data::*stamina, Data::*rows, Data::*speed, Data::*specials;
};
constexpr Fifth fifths[] = {{&Data::man_location_20pct, &Data::man_hp_20pct, &Data::content_location_20pct,
                             &Data::upward_speed_20pct, &Data::special_block_distribution_20pct},
                            {&Data::man_location_40pct, &Data::man_hp_40pct, &Data::content_location_40pct,
                             &Data::upward_speed_40pct, &Data::special_block_distribution_40pct},
                            {&Data::man_location_60pct, &Data::man_hp_60pct, &Data::content_location_60pct,
                             &Data::upward_speed_60pct, &Data::special_block_distribution_60pct},
                            {&Data::man_location_80pct, &Data::man_hp_80pct, &Data::content_location_80pct,
                             &Data::upward_speed_80pct, &Data::special_block_distribution_80pct},
                            {&Data::man_location_100pct, &Data::man_hp_100pct, &Data::content_location_100pct,
                             &Data::upward_speed_100pct, &Data::special_block_distribution_100pct}};
constexpr int last = 4;

}  // namespace

std::optional<int> RoundFigures::Due(int secondsPassed, int seconds) const {
  for (int fifth = last - 1; fifth >= 0; --fifth)
    if (secondsPassed * 5 > (fifth + 1) * seconds && !(_noted >> fifth & 1)) return fifth;
  return {};
}

void RoundFigures::Note(int number, const Now& now) {
  _noted |= 1u << number;
  Data& data = MiniGameHub::Instance().lever.figures;
  const Fifth& fifth = fifths[number];
  data.*fifth.way = now.way;
  data.*fifth.stamina = now.stamina;
  data.*fifth.rows = now.rows;
  data.*fifth.speed = now.speed;
  data.*fifth.specials = now.specials;
}

void RoundFigures::NoteEnd(const Now& now) {
  Note(last, now);
  LeverRound& round = MiniGameHub::Instance().lever;
  round.figures.man_hp_time = round.Difficulty().StaminaSeconds();
  round.figures.recover_hp_time = round.Difficulty().RecoverySeconds();
  round.figures.man_walking_speed = round.Difficulty().WalkSeconds();
  round.figures.initial_position = round.Difficulty().FirstRows();
}

}  // namespace game

#pragma once
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// How hard a game with a lever is, before anything changes it. A band has two ends; those of the time are
// shares of the round.
struct LeverNumbers {
  struct Speed {
    std::vector<int> rows;  // a band: from the goal up to the top of the stack
    float speed = 0;
    Fields(As(rows, "row_between_bridge"), As(speed, "upward_speed"))
  };
  struct Speeds {
    std::vector<float> time;
    std::vector<Speed> speeds;
    Fields(As(time, "time_progress"), As(speeds, "range"))
  };
  struct Share {
    std::vector<float> time;
    std::vector<float> blocks;  // of the first number so many are special
    Fields(As(time, "time_progress"), As(blocks, "distribution"))
  };
  struct Special {
    std::string kind;
    std::vector<Share> shares;
    Fields(As(kind, "special_block_type"), As(shares, "distribution_strategy"))
  };

  std::string mode;  // "": nothing is configured
  int seconds = 60;
  float walkSeconds = 0, staminaSeconds = 0, recoverySeconds = 0;
  int firstRows = 0;
  std::vector<Speeds> speeds;
  std::vector<Special> specials;
  Fields(As(mode, "game_mode"), As(seconds, "countdown_time"), As(walkSeconds, "bob_walking_time"),
         As(staminaSeconds, "bob_hp_time"), As(firstRows, "initial_position"),
         As(recoverySeconds, "recover_hp_time"), As(speeds, "upward_speed_strategy"),
         As(specials, "special_block_strategy"))
};
struct LeverNumbersList {
  std::vector<LeverNumbers> games;
  Fields(As(games, "difficulty_factor_strategy_base"))
};

// What the numbers are multiplied with for this player.
struct PlayerFactors {
  float walk = 1, stamina = 1, speed = 1, specials = 1, recovery = 1, seconds = 1;
  Fields(As(walk, "bob_walking_time_adjust"), As(stamina, "bob_hp_time_adjust"),
         As(speed, "upward_speed_adjust"), As(specials, "distribution_adjust"),
         As(recovery, "recover_hp_time_adjust"), As(seconds, "countdown_time_adjust"))
};

// What holds for all of them. Each list has two entries: for games in which only the lever counts, and for
// those in which the player collects blocks.
struct LeverCommon {
  struct ForPlayer {
    std::string mode;  // changes nothing: the place in the list counts
    PlayerFactors factors;
    Fields(As(mode, "game_mode"), As(factors, "difficulty_adjust"))
  };
  struct ForPlayers {
    std::vector<ForPlayer> games;
    Fields(As(games, "action"))
  };
  LeverNumbersList numbers;
  ForPlayers players;
  Fields(numbers, players)
  static LeverCommon Read(const Topic& topic);
};
inline RemoteRecord<LeverCommon> leverCommon{"topic-8uja377u8"};

}  // namespace game

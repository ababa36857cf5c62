#pragma once
#include <filesystem>

#include "LevelDraft.h"
#include "board/headless/AutoPlayer.h"

namespace game {

// Has a level played again and again by somebody who can't get better, to see how hard it is. The rows that
// rise are those of the real game, with its settings.
class LevelTrial {
 public:
  enum class Mode { Daily, Journey };  // each has its own way of making rows
  struct Result {
    int tries = 0;
    std::vector<int> slides;  // of each try that was won
    int Won() const { return static_cast<int>(slides.size()); }
  };

  // From the project's folder.
  LevelTrial(Mode mode, int script, AutoPlayer::Kind player)
      : _mode(mode), _script(script), _player(player) {}
  Result Play(const LevelDraft& draft, int tries, uint64_t seed) const;

 private:
  Mode _mode;
  int _script;
  AutoPlayer::Kind _player;
};

}  // namespace game

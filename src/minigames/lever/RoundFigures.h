#pragma once
#include <optional>

namespace game {

// How a round with a lever goes, noted at each fifth of its time, for the report of its end.
class RoundFigures {
 public:
  struct Now {
    float way, stamina, rows, speed, specials;
  };
  // The latest fifth that has passed and isn't noted yet, from 0.
  std::optional<int> Due(int secondsPassed, int seconds) const;
  void Note(int fifth, const Now& now);
  void NoteEnd(const Now& now);

 private:
  unsigned _noted = 0;  // a bit for each fifth
};

}  // namespace game

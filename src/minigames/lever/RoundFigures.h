#pragma once

namespace game {

// How a round with a lever goes, noted at each fifth of its time, for the report of its end.
class RoundFigures {
 public:
  struct Now {
    float way, stamina, rows, speed, specials;
  };
  // At most one fifth at a time; true when one is due.
  bool IsDue(int secondsPassed, int seconds);
  void Note(const Now& now);
  void NoteEnd(const Now& now);

 private:
  int _fifth = -1;  // the one that is due
  unsigned _noted = 0;
};

}  // namespace game

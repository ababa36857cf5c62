#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Vec.h"
#include "motion/Ease.h"

namespace engine {

// One value over time, as animation files write it: "0 1; 0.3 1.2 sine-out; 0.6 1". Each key has its time,
// its value and how the value gets there from the key before. Before the first and after the last key their
// values hold.
class Keys {
 public:
  // What a value consists of: one or more numbers, a colour (RRGGBBAA), or words, which jump.
  enum class Form { Number, Pair, Color, Words };
  struct Key {
    float time = 0;
    float values[4] = {};
    std::string words;
    Ease ease = Ease::InOutSine;
  };

  // Throws std::runtime_error that names the damaged key.
  static Keys Read(std::string_view text, Form form);

  bool IsEmpty() const { return _keys.empty(); }
  void At(float time, float (&values)[4]) const;
  size_t KeyAt(float time) const;  // the last one that has been reached, else the first
  const std::vector<Key>& All() const { return _keys; }

 private:
  std::vector<Key> _keys;
};

}  // namespace engine

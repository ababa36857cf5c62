#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace tools {

// What a note is made of: a few sines, some filtered noise and how they begin and end. Times are seconds; a
// decay is the time until only a thousandth is left, 0 for none; a rise is how long one of the sounds comes
// up.
struct Instrument {
  struct Partial {
    double ratio, level, decay, rise;
  };
  struct Noise {
    double level, decay;
    bool isBand;
    double frequency, q, rise;
  };
  std::vector<Partial> partials;
  std::vector<Noise> noises;
  double attack = 0, release = 0, send = 0;
  double slide = 0, slideTime = 0;                       // semitones away at the start, and until when
  double vibratoRate = 0, vibrato = 0, vibratoFade = 0;  // semitones either way, swelling over the fade
};

// The room that all sounds ring in.
struct Reverb {
  double time = 1, damping = 0;
};

struct Instruments {
  std::map<std::string, Instrument> all;
  Reverb reverb;
  static Instruments Read(const std::filesystem::path& file);
};

}  // namespace tools

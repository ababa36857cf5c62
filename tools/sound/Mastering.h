#pragma once
#include <cstddef>
#include <vector>

namespace tools {

struct Stereo {
  std::vector<double> left, right;
  explicit Stereo(size_t length) : left(length), right(length) {}
  void Scale(double level);
  double Largest() const;
};

// How loud a piece is to the ear, in LUFS: quiet passages don't count.
double LoudnessOf(const Stereo& sound);

// Makes a piece as loud as that. Its loudest moments give way for some milliseconds, so that none is cut off;
// a loop stays one.
void Master(Stereo& sound, double loudness);

}  // namespace tools

#include "sound/Mastering.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <numbers>

#include "sound/Synth.h"

namespace tools {

namespace {

// The ear's own filter, as ITU-R BS.1770 describes it: it lifts what is high and hardly hears what is very
// low.
class Ear {
 public:
  double Hear(double in) { return _low.Pass(_high.Pass(in)); }

 private:
  struct Filter {
    double b0, b1, b2, a1, a2, first = 0, second = 0;
    double Pass(double in) {
      double out = b0 * in + first;
      first = b1 * in - a1 * out + second;
      second = b2 * in - a2 * out;
      return out;
    }
  };
  static Filter Shelf() {
    double k = std::tan(std::numbers::pi * 1681.974450955533 / kRate), q = 0.7071752369554196;
    double high = std::pow(10, 3.999843853973347 / 20), middle = std::pow(high, 0.4996667741545416);
    double a0 = 1 + k / q + k * k;
    return {(high + middle * k / q + k * k) / a0, 2 * (k * k - high) / a0,
            (high - middle * k / q + k * k) / a0, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
  }
  static Filter Cut() {
    double k = std::tan(std::numbers::pi * 38.13547087602444 / kRate), q = 0.5003270373238773;
    double a0 = 1 + k / q + k * k;
    return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
  }
  Filter _high = Shelf(), _low = Cut();
};

double ToLoudness(double power) { return -0.691 + 10 * std::log10(std::max(power, 1e-12)); }

// The mean of what is louder than the gate.
double MeanAbove(const std::vector<double>& powers, double gate) {
  double sum = 0;
  int count = 0;
  for (double power : powers)
    if (ToLoudness(power) > gate) sum += power, ++count;
  return count ? sum / count : 0;
}

// No sample above the ceiling. What is turned down is so for the whole window round a peak, and gently.
void Limit(Stereo& sound, double ceiling) {
  constexpr size_t half = kRate / 100;
  size_t length = sound.left.size();
  if (length <= 4 * half || sound.Largest() <= ceiling) return;
  auto needed = [&](size_t i) {
    double peak = std::max(std::abs(sound.left[i % length]), std::abs(sound.right[i % length]));
    return peak > ceiling ? ceiling / peak : 1;
  };
  // The lowest of each window, then the mean of these: where a peak is, every one of them is low enough.
  std::vector<double> lowest(length);
  std::deque<size_t> low;
  for (size_t i = length - half; i < 2 * length + half; ++i) {
    while (!low.empty() && needed(low.back()) >= needed(i)) low.pop_back();
    low.push_back(i);
    if (low.front() + 2 * half < i) low.pop_front();
    if (i >= length + half) lowest[i - half - length] = needed(low.front());
  }
  double sum = 0;
  for (size_t i = 0; i < 2 * half + 1; ++i) sum += lowest[(length - half + i) % length];
  for (size_t i = 0; i < length; ++i) {
    double gain = sum / (2 * half + 1);
    sound.left[i] *= gain;
    sound.right[i] *= gain;
    sum += lowest[(i + half + 1) % length] - lowest[(length + i - half) % length];
  }
}

}  // namespace

void Stereo::Scale(double level) {
  for (auto* side : {&left, &right})
    for (double& sample : *side) sample *= level;
}

double Stereo::Largest() const {
  double largest = 1e-9;
  for (auto* side : {&left, &right})
    for (double sample : *side) largest = std::max(largest, std::abs(sample));
  return largest;
}

double LoudnessOf(const Stereo& sound) {
  constexpr size_t step = kRate / 10, steps = 4;  // windows of 0.4 s, a new one every 0.1 s
  constexpr double silence = -70, quiet = 10;
  Ear left, right;
  std::vector<double> parts, powers;
  double sum = 0;
  for (size_t i = 0; i < sound.left.size(); ++i) {
    sum += std::pow(left.Hear(sound.left[i]), 2) + std::pow(right.Hear(sound.right[i]), 2);
    if ((i + 1) % step > 0) continue;
    parts.push_back(sum);
    sum = 0;
    if (parts.size() < steps) continue;
    double power = 0;
    for (size_t part = parts.size() - steps; part < parts.size(); ++part) power += parts[part];
    powers.push_back(power / (steps * step));
  }
  return ToLoudness(MeanAbove(powers, ToLoudness(MeanAbove(powers, silence)) - quiet));
}

void Master(Stereo& sound, double loudness) {
  constexpr double ceiling = 0.9;
  constexpr int rounds = 3;  // what gave way is missing in the sum
  for (int round = 0; round < rounds; ++round) {
    sound.Scale(std::pow(10, (loudness - LoudnessOf(sound)) / 20));
    Limit(sound, ceiling);
  }
}

}  // namespace tools

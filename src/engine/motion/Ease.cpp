/*
 * Bends a share of time into a share of the way, with one formula for each ease. Many out-curves
 * are their in-curve turned round, 1 - in(1 - t), and Both joins two halves at the middle. Back
 * and elastic curves leave the range from 0 to 1 on their way.
 */
#include "motion/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float overshoot = 1.70158f;  // goes 10 % too far

float InBack(float t) { return t * t * ((overshoot + 1) * t - overshoot); }

// Four pieces of one parabola, moved so that they meet at height 1. The first lands at t = 1 /
// 2.75, about 0.364; the next dips to 0.75, then 0.9375, then 0.984375.
float OutBounce(float t) {
  constexpr float n = 7.5625f, d = 2.75f;
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) return t -= 1.5f / d, n * t * t + 0.75f;
  if (t < 2.5f / d) return t -= 2.25f / d, n * t * t + 0.9375f;
  return t -= 2.625f / d, n * t * t + 0.984375f;
}

// The first half eased in, the second half out.
float Both(float (*in)(float), float t) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

}  // namespace

float Eased(Ease ease, float t) {
  constexpr float pi = std::numbers::pi_v<float>;
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::Step:
      return t < 1 ? 0.f : 1.f;
    case Ease::InSine:
      return 1 - std::cos(t * pi / 2);
    case Ease::OutSine:
      return std::sin(t * pi / 2);
    case Ease::InOutSine:
      return (1 - std::cos(t * pi)) / 2;
    case Ease::InQuad:
      return t * t;
    case Ease::OutQuad:
      return t * (2 - t);
    case Ease::InOutQuad:
      // A share of 0.25 gives 0.5² / 2 = 0.125, and 0.75 gives 1 - 0.125 = 0.875.
      return Both([](float u) { return u * u; }, t);
    case Ease::InCubic:
      return t * t * t;
    case Ease::OutCubic:
      return 1 - (1 - t) * (1 - t) * (1 - t);
    case Ease::InOutCubic:
      return Both([](float u) { return u * u * u; }, t);
    case Ease::InCirc:
      // Needs t within 0 to 1, otherwise the root is taken of a negative number.
      return 1 - std::sqrt(1 - t * t);
    case Ease::OutCirc:
      return std::sqrt(t * (2 - t));
    case Ease::InBack:
      return InBack(t);
    case Ease::OutBack:
      return 1 - InBack(1 - t);
    case Ease::InOutBack:
      return Both(InBack, t);
    case Ease::OutElastic:
      // The formula alone would end near 1.0005, so the ends are set exactly.
      if (t <= 0 || t >= 1) return t <= 0 ? 0.f : 1.f;
      return std::exp2(-10 * t) * std::sin((10 * t - 0.75f) * 2 * pi / 3) + 1;
    case Ease::OutBounce:
      return OutBounce(t);
  }
  return t;
}

std::span<const std::string_view> NamesOf(Ease) {
  // In the order of the enumerators of Ease; a new ease needs its name at the same place.
  static constexpr std::string_view names[] = {
      "linear",   "step",       "sine-in",  "sine-out",   "sine-inout",  "quad-in",
      "quad-out", "quad-inout", "cubic-in", "cubic-out",  "cubic-inout", "circ-in",
      "circ-out", "back-in",    "back-out", "back-inout", "elastic-out", "bounce-out"};
  return names;
}

}  // namespace engine

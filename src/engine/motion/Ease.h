#pragma once
#include <span>
#include <string_view>

namespace engine {

// How a movement spends its time. Out: quick at first, then gentle; Back: a little too far and back; Elastic
// and Bounce: as a spring and as a ball.
enum class Ease {
  Linear,
  Step,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InCirc,
  OutCirc,
  InBack,
  OutBack,
  InOutBack,
  OutElastic,
  OutBounce,
};

// The share of the way after a share `t` of the time, both from 0 to 1.
float Eased(Ease ease, float t);

// Their names in content files: "linear", "step", "sine-in", "sine-out", "sine-inout", ...
std::span<const std::string_view> NamesOf(Ease);

}  // namespace engine

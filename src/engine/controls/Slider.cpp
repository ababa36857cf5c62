#include "controls/Slider.h"

#include <algorithm>

#include "scene/Object.h"

namespace engine {

void Slider::Set(float share) {
  share = std::clamp(share, 0.f, 1.f);
  if (share == value) return;
  value = share;
  Arrange();
  changed(value);
}

void Slider::Arrange() {
  if (fill) fill->place.anchorMax.x = value;
  if (knob) knob->place.anchorMin.x = knob->place.anchorMax.x = value;
}

void Slider::Follow(const Finger& finger) {
  Box bar = Owner().Rect();
  if (follows && bar.size.x > 0) Set((Owner().FromScreen(finger.at).x - bar.min.x) / bar.size.x);
}

}  // namespace engine

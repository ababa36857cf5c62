#pragma once
#include <vector>

#include "canvas/Image.h"

namespace game {

// How well a day of a calendar went: a played one has grade 1, and each better grade brings a star, up to
// three. They lie side by side around the day's middle, bright on the present day.
class DayStars : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Image>> stars;
  const engine::Sprite *usual = nullptr, *bright = nullptr;
  float height = 40;  // above the day's middle
  Fields(stars, usual, bright, height)

  void Show(int grade, bool isToday);  // another grade than 1 to 4 changes nothing
};

}  // namespace game

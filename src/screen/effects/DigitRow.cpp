#include "screen/effects/DigitRow.h"

#include <string>

#include "canvas/Image.h"
#include "canvas/Line.h"
#include "scene/Object.h"

namespace game {

using namespace engine;

namespace {

constexpr float spaceWidth = 30;

std::string PictureOf(char sign) {
  if (sign == '+') return "digit/plus";
  if (sign == 'x') return "digit/times";
  return std::string("digit/") + sign;
}

}  // namespace

void DigitRow::Show(std::string_view number) {
  Object& row = Owner();
  while (row.ChildCount() < number.size()) Object::Make("num", &row).Add<Image>();
  for (size_t i = 0; i < row.ChildCount(); ++i) {
    Object& digit = *row.ChildAt(i);
    digit.Show(i < number.size());
    if (i >= number.size()) continue;
    Image& image = *digit.Get<Image>();
    image.SwitchOn(number[i] != ' ');
    if (number[i] == ' ') {
      digit.SetSize({spaceWidth, 0});
    } else {
      image.SetSprite(PictureOf(number[i]));
      image.TakeNativeSize();
    }
  }
  if (auto line = row.Get<Line>()) line->Arrange();
}

}  // namespace game

#pragma once
#include <string>

#include "canvas/Image.h"

namespace game {

enum class SpecialKind;

// What a level asks to collect, as it is seen above the board and in dialogs.
class GoalPicture {
 public:
  static std::string Of(SpecialKind kind);
  static void Show(engine::Image& image, SpecialKind kind);  // all of them equally large
};

}  // namespace game

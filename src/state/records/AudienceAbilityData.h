#pragma once
#include "base/Fields.h"

namespace game {

// How well somebody plays, as a grade, and how often the grade was set.
struct AudienceAbilityData {
  int grade = 0;
  int changeCount = 0;

  Fields(grade, changeCount)
};

}  // namespace game

#pragma once
#include <string_view>

#include "scene/Object.h"

namespace game {

// A thing comes in with one clip and goes on with another for as long as it is seen: a button springs in and
// breathes. Without an animator it just stands there.
void PlayThenLoop(engine::Object& thing, std::string_view clip, std::string_view loop);

}  // namespace game

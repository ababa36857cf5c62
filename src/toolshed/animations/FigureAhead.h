#pragma once
#include <string>

#include "utility/async/AwaitAble.h"

namespace game {

// Builds a figure beside the game, so that no frame has to wait for it: when this is over, a Skeleton of that
// address stands at once. One that is known already is built `anew` only if that is asked for.
//
//   co_await BuildFigureAhead("kip");
Utility::IAwaiter BuildFigureAhead(std::string address, bool anew = false);

}  // namespace game

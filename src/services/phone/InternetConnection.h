#pragma once
#include "base/Task.h"

namespace game {

// Whether the phone reaches the internet now.
engine::Task<bool> CheckInternetConnection();

}  // namespace game

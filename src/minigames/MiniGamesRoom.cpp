#include "minigames/MiniGamesRoom.h"

namespace game {

void MiniGamesRoom::Open() {}

}  // namespace game

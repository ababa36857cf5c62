#pragma once

namespace bench {

// From here on the graphics driver has nothing to do: what remains is the game's own time.
void SilenceDriver();

}  // namespace bench

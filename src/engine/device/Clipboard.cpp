#include "device/Clipboard.h"

#include <SDL.h>

namespace engine {

namespace {
std::string last;
}

void Clipboard::Put(std::string_view text) {
  last = text;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(last.c_str());
}

const std::string& Clipboard::Last() { return last; }

}  // namespace engine

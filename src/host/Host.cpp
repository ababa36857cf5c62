#include "host/Host.h"

#include "host/LocalHost.h"

namespace game {

namespace {
Host* chosen = nullptr;
}

Host& Host::Current() {
  static LocalHost nobody;
  return chosen ? *chosen : nobody;
}

void Host::Use(Host* host) { chosen = host; }

}  // namespace game

#include "host/Host.h"

#include "app/Lasting.h"
#include "host/LocalHost.h"

namespace game {

namespace {
Host* chosen = nullptr;
}

Host& Host::Current() { return chosen ? *chosen : Lasting<LocalHost>(); }

void Host::Use(Host* host) { chosen = host; }

}  // namespace game

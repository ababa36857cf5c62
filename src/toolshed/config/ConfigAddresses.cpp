#include "config/ConfigAddresses.h"

#include <utility>

#include "app/Resets.h"

namespace game {

namespace {
std::function<engine::Json(ConfigContainer&)> read;
}

void ConfigAddresses::Set(Read reader) {
  read = std::move(reader);
  Resets::Add([] { read = nullptr; });
}

std::string ConfigAddresses::Of(ConfigType type, ConfigContainer& application) {
  std::string_view member =
      type == ConfigType::ApplicationConfig ? "ServerApplicationConfigUrl" : "ServerNumericalConfigUrl";
  return read ? read(application)[member].AsText() : "";
}

}  // namespace game

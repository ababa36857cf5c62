#include "host/topics/VantorConfig.h"

namespace game {

namespace {
std::unique_ptr<VantorConfig> instance;
}

VantorConfig& VantorConfig::Instance() {
  if (!instance) instance = std::make_unique<VantorConfig>();
  return *instance;
}
void VantorConfig::Reset() { instance.reset(); }

}  // namespace game

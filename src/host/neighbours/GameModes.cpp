/*
 * Forwards a fetched configuration to VantorConfig, whose header GameModes.h thus needn't include.
 */
#include "host/neighbours/GameModes.h"

#include "host/topics/VantorConfig.h"

namespace game {

void MiniGameHub::RemoteConfigFetched() { VantorConfig::Instance().UpdateMiniGameListStrategy(); }

}  // namespace game

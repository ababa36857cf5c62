#include "strategy/engine/StageTools.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "base/Random.h"
#include "device/Preferences.h"
#include "state/LogHelper.h"

namespace game::GameStrategyModule {

void GameStore::SaveText(std::string_view key, const std::string& text) {
  engine::Preferences::SetText(key, text);
}
std::string GameStore::GetText(std::string_view key) { return engine::Preferences::GetText(key); }

int StrategyLuck::WholeRange(int min, int max) {
  float draw = std::floor(Range(static_cast<float>(min), static_cast<float>(max)));
  return std::clamp(static_cast<int>(draw), min, std::max(min, max - 1));
}

float GameLuck::Range(float min, float max) {
  return static_cast<float>(engine::Random::Shared().Real(min, max));
}

void GameLog::Log(std::string_view text) { LogHelper::LogFormat("GameStrategyModule{}", text); }
void GameLog::LogWarning(std::string_view text) { engine::Log::Warning("GameStrategyModule{}", text); }
void GameLog::LogError(std::string_view text) { engine::Log::Error("GameStrategyModule{}", text); }

}  // namespace game::GameStrategyModule

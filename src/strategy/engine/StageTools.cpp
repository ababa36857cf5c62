#include "strategy/engine/StageTools.h"

#include "base/Log.h"
#include "base/Random.h"
#include "device/Preferences.h"

namespace game::GameStrategyModule {

void GameStore::SaveText(std::string_view key, const std::string& text) {
  engine::Preferences::SetText(key, text);
}
std::string GameStore::GetText(std::string_view key) { return engine::Preferences::GetText(key); }

float GameLuck::Range(float min, float max) {
  return static_cast<float>(engine::Random::Shared().Real(min, max));
}

void GameLog::Log(std::string_view text) { engine::Log::Info("GameStrategyModule{}", text); }
void GameLog::LogWarning(std::string_view text) { engine::Log::Warning("GameStrategyModule{}", text); }
void GameLog::LogError(std::string_view text) { engine::Log::Error("GameStrategyModule{}", text); }

}  // namespace game::GameStrategyModule

#include "state/globals/GameConfig.h"

#include <cctype>

#include "base/Log.h"

namespace game {

namespace {

bool IsSameKind(const engine::Json& a, const engine::Json& b) {
  return (a.IsBool() && b.IsBool()) || (a.IsNumber() && b.IsNumber()) || (a.IsText() && b.IsText()) ||
         (a.IsArray() && b.IsArray());
}

void Read(std::string_view text) {
  engine::Json config;
  if (!engine::Json::TryParse(text, config) || !config.IsObject()) {
    engine::Log::Warning("Application.gameConfig: expected a JSON object, found \"{}\"", text);
    return;
  }
  GameConfig().VisitFields([&](std::string_view name, auto& value) {
    std::string key(name);
    key[0] = static_cast<char>(std::tolower(key[0]));
    const engine::Json* found = config.Find(key);
    if (!found) return;
    engine::Json now = engine::ToJson(value);
    if (!IsSameKind(*found, now)) {
      engine::Log::Warning("Application.gameConfig: \"{}\" should be something like {}, not {}", key,
                           now.Text(), found->Text());
      return;
    }
    engine::FromJson(*found, value);
  });
}

}  // namespace

void GameConfig::ReadGameConfig(std::string_view text) {
  if (!text.empty()) Read(text);
  LevelTextPrefix = LevelToStageSwitch ? "Stage " : "Lv. ";
  LevelUpTextPrefix = LevelToStageSwitch ? "STAGE " : "LEVEL UP ";
}

}  // namespace game

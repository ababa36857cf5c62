#include "state/ManagerLocalData.h"

#include "device/Preferences.h"
#include "state/LogHelper.h"
#include "state/ModeOfPlay.h"
#include "state/player/GuideProgress.h"

namespace game {

using engine::Preferences;

bool ManagerLocalData::HaveData(std::string_view key) { return Preferences::Has(key); }
int ManagerLocalData::GetIntData(std::string_view key, int otherwise) {
  return Preferences::GetInt(key, otherwise);
}
float ManagerLocalData::GetFloatData(std::string_view key, float otherwise) {
  return Preferences::GetFloat(key, otherwise);
}
std::string ManagerLocalData::GetStringData(std::string_view key, std::string_view otherwise) {
  return Preferences::GetText(key, otherwise);
}

void ManagerLocalData::SetIntData(std::string_view key, int value) {
  if (ModeOfPlay::Current().KeepsNumbers()) SetInt(key, value);
}
void ManagerLocalData::SetInt(std::string_view key, int value) { Preferences::SetInt(key, value); }
void ManagerLocalData::SetFloatData(std::string_view key, float value) { Preferences::SetFloat(key, value); }
void ManagerLocalData::SetStringData(std::string_view key, std::string_view value) {
  Preferences::SetText(key, value);
}

void ManagerLocalData::ClearData(std::string_view key) { Preferences::Delete(key); }
void ManagerLocalData::DeleteAll() { Preferences::DeleteAll(); }
void ManagerLocalData::SaveData() { Preferences::Save(); }
bool ManagerLocalData::SaveDataNow() { return Preferences::SaveNow(); }

bool ManagerLocalData::AreTablesGuarded() {
  return !ModeOfPlay::Current().KeepsTables() || GuideProgress::IsInGuide();
}

std::optional<engine::Json> ManagerLocalData::ReadTable(std::string_view key, bool asObject) {
  std::string text = GetStringData(key);
  if (text.empty()) return std::nullopt;
  try {
    engine::Json json = engine::Json::Parse(text);
    if (asObject ? json.IsObject() : json.IsArray()) return json;
    throw engine::JsonError(asObject ? "expected an object" : "expected a list");
  } catch (const engine::JsonError& problem) {
    LogHelper::LogException(engine::JsonError(fmt::format("stored value \"{}\": {}", key, problem.what())));
    return std::nullopt;
  }
}

}  // namespace game

#include "storage/preferences/Preferences.h"

#include <map>
#include <memory>

#include "app/Resets.h"
#include "storage/preferences/PlayerPrefsPreferences.h"
#include "utility/log/OVFLog.h"

namespace OVF {

using engine::Json;

namespace {
std::map<std::string, std::unique_ptr<Preferences>, std::less<>> all;
}

Preferences& Preferences::GetPreferences(std::string_view name) {
  if (auto found = all.find(name); found != all.end()) return *found->second;
  game::Resets::Add([] { all.clear(); });
  return *(all[std::string(name)] = std::make_unique<PlayerPrefsPreferences>(name));
}

Json Preferences::Decode(std::string_view bytes, std::string_view source, const Json& otherwise) const {
  try {
    std::string text = _encryptor.Decode(bytes);
    Json value = text.empty() ? Json() : Json::Parse(text);
    return value.IsNull() ? otherwise : value;
  } catch (const std::exception& e) {
    OVFLog::Error("{}GetObject: {}", source, e.what());
    return otherwise;
  }
}

}  // namespace OVF

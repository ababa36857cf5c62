#include "board/model/ConfigTableLoader.h"

#include <optional>

#include "assets/Files.h"
#include "base/Log.h"
#include "host/PlatformBridge.h"

using engine::Json;

namespace game {

namespace {

Json Read(std::string_view name, std::string_view text) {
  try {
    return Json::Parse(text);
  } catch (const engine::JsonError& problem) {
    engine::Log::Error("{}: expected a table in JSON: {}", name, problem.what());
    return {};
  }
}

}  // namespace

Json ConfigTableLoader::ReadContent(std::string_view address) {
  std::optional<std::string> text = engine::Files::Read(address, ".json");
  if (text) return Read(address, *text);
  engine::Log::Error("{}.json: there is no such table", address);
  return {};
}

// The host may well have no such entry.
Json ConfigTableLoader::ReadConfigMap(std::string_view key) {
  std::string text = PlatformBridge::getConfigMap(key);
  return text.empty() ? Json() : Read(key, text);
}

Json ConfigTableLoader::ReadConfigList(std::string_view key) {
  std::string text = PlatformBridge::getConfigList(key);
  return text.empty() ? Json() : Read(key, text);
}

}  // namespace game

/*
 * Looks up single values in a JSON text the caller already holds, with a default to fall back on.
 */
#include "host/topics/Topic.h"
#include "host/topics/VantorManager.h"

namespace game {

std::string VantorManager::GetConfigString(std::string_view jsonString, std::string_view key,
                                           std::string_view defaultValue) {
  return Topic::FromText(jsonString).Text(key, defaultValue);
}
int VantorManager::GetConfigInt(std::string_view jsonString, std::string_view key, int defaultValue) {
  // Read writes into the by-value parameter, so the default is returned unless Read has replaced
  // it, and the caller's own variable stays untouched.
  Topic::FromText(jsonString).Read(key, defaultValue);
  return defaultValue;
}
double VantorManager::GetConfigDouble(std::string_view jsonString, std::string_view key,
                                      double defaultValue) {
  Topic::FromText(jsonString).Read(key, defaultValue);
  return defaultValue;
}
bool VantorManager::GetConfigBoolean(std::string_view jsonString, std::string_view key, bool defaultValue) {
  Topic::FromText(jsonString).Read(key, defaultValue);
  return defaultValue;
}

}  // namespace game

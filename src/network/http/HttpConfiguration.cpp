#include "network/http/HttpConfiguration.h"

#include <map>

#include "app/Lasting.h"

namespace OVNetwork {

namespace {

struct Known {
  std::map<std::string, HttpConfiguration, std::less<>> ofTopics;
  HttpConfiguration common;
};
Known& The() { return game::Lasting<Known>(); }

}  // namespace

void HttpConfigurations::Add(std::string_view topic, HttpConfiguration configuration) {
  if (!topic.empty()) The().ofTopics.insert_or_assign(std::string(topic), configuration);
}

void HttpConfigurations::SetDefaultConfig(HttpConfiguration configuration) { The().common = configuration; }

HttpConfiguration HttpConfigurations::TryGet(std::string_view topic) {
  auto own = The().ofTopics.find(topic);
  return own == The().ofTopics.end() ? The().common : own->second;
}

NetworkGlobalConfig& NetworkGlobalConfig::Get() { return game::Lasting<NetworkGlobalConfig>(); }

}  // namespace OVNetwork

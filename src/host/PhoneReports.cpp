#include "host/PhoneReports.h"

#include "host/Host.h"
#include "host/PlatformBridge.h"

namespace game {

namespace {

void Tell(std::string_view name, std::string_view text) {
  std::string texts[]{std::string(name), std::string(text)};
  Host::Current().Call("report", texts);
}

}  // namespace

void PhoneReports::Event(std::string_view name, const engine::Json& values) {
  PlatformBridge::logESEvent(name, values.IsNull() ? "" : values.Text());
}
void PhoneReports::RuleEvent(std::string_view name, std::string_view value) {
  PlatformBridge::LogVantorEvent(name, !value.empty(), value);
}
void PhoneReports::TopicEvent(std::string_view topic, std::string_view name, std::string_view value) {
  PlatformBridge::LogVantorTopicEvent(topic, name, !value.empty(), value);
}

void PhoneReports::Record(std::string_view name, const engine::Json& values) {
  Tell(name, values.IsNull() ? "" : values.Text());
}
void PhoneReports::AdRecord(std::string_view json, std::string_view adChance) { Tell(adChance, json); }
void PhoneReports::BannerReturnRecord(std::string_view json, std::string_view adChance) {
  Tell(adChance, json);
}

}  // namespace game

#include "host/PhoneReports.h"

#include <fmt/format.h>

#include <algorithm>
#include <string>

#include "host/Host.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"

namespace game {

using engine::Json;

namespace {

void Tell(std::string_view name, std::string_view text) {
  std::string texts[]{std::string(name), std::string(text)};
  Host::Current().Call("report", texts);
}

std::string TextOf(const Json& values) { return values.IsNull() ? "" : values.Text(); }

// Some ad events come so often that the configuration keeps them back.
bool IsHeldBack(std::string_view adEvent) {
  if (PlatformBridge::getConfigBoolean("Application.DebugEvents.Enable", false)) return false;
  std::string text = PlatformBridge::getConfigList("Application.DebugEvents.Events");
  if (text.empty()) return false;
  Json names;
  if (!Json::TryParse(text, names) || !names.IsArray())
    LogHelper::LogError("statistics log ad es error:" + text);
  return std::ranges::any_of(names.Items(), [&](const Json& name) { return name.AsText() == adEvent; });
}

}  // namespace

void PhoneReports::Event(std::string_view name, const Json& values) {
  std::string text = TextOf(values);
  LogHelper::LogFormat("PlatformBridge-------logESEvent {} value: {}", name, text);
  if (!values.IsNull() && !values.IsObject())
    throw engine::JsonError(fmt::format("{}: expected an object", name));
  Tell(name, text);
}
void PhoneReports::AdEvent(std::string_view name, const Json& values) {
  if (IsHeldBack(name)) return;
  if (LogHelper::WouldLog())
    LogHelper::LogFormat("Statistics AdES---------eventName:{}\n eventData:{}", name, TextOf(values));
  Event(name, values);
}
void PhoneReports::RuleEvent(std::string_view name, std::string_view value) {
  PlatformBridge::LogVantorEvent(name, !value.empty(), value);
}
void PhoneReports::TopicEvent(std::string_view topic, std::string_view name, std::string_view value) {
  PlatformBridge::LogVantorTopicEvent(topic, name, !value.empty(), value);
}

void PhoneReports::AdRecord(std::string_view json, std::string_view adChance) { Tell(adChance, json); }
void PhoneReports::BannerReturnRecord(std::string_view json, std::string_view adChance) {
  Tell(adChance, json);
}

}  // namespace game

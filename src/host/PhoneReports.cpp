#include "host/PhoneReports.h"

#include <algorithm>

#include "host/Host.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"

namespace game {

using engine::Json;

namespace {

void Tell(std::string_view name, std::string_view text) {
  std::string texts[]{std::string(name), std::string(text)};
  Host::Current().Call("report", texts);
}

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
  PlatformBridge::logESEvent(name, values);
}
void PhoneReports::HomeEvent(std::string_view name, const Json& values) {
  Event(name, values.IsNull() ? Json::Object() : values);
}
void PhoneReports::AdEvent(std::string_view name, const Json& values) {
  if (!IsHeldBack(name)) Event(name, values);
}
void PhoneReports::FirstGameEvent(std::string_view name, const Json& values) {
  if (PlayerProfile::IsFirstGame()) Event(name, values);
}
void PhoneReports::DeveloperEvent(std::string_view name, const Json& values) {
  if (PlatformBridge::getConfigBoolean("Application.DebugEvents.DevEventEnable", false)) Event(name, values);
}
void PhoneReports::EventWithMiniGameState(std::string_view name, const Json& values) {
  if (values.IsNull()) return Event(name, values);
  Json full = values;
  full.Set("minigames_unlock", MiniGames::Get().IsAnyUnlocked() ? "on" : "off");
  full.Set("trigger_sum_round", PlayerProfile::TotalRound());
  Event(name, full);
}
void PhoneReports::JourneyEvent(std::string_view name, const Json& values, int level,
                                std::string_view entrance, int journey) {
  Json full = values;
  full.Set("EventID", journey == -1 ? Journey::Get().CurJourneyId() : journey);
  if (level != -1) full.Set("EventLevelID", level);
  if (!entrance.empty()) full.Set("Entrance", entrance);
  Event(name, full);
}
void PhoneReports::HostEvent(std::string_view name, const Json& /*values*/) {
  PlatformBridge::logEvent(name, "");  // the phone's statistics count names only
}
void PhoneReports::RuleEvent(std::string_view name, std::string_view value) {
  PlatformBridge::LogVantorEvent(name, !value.empty(), value);
}
void PhoneReports::TopicEvent(std::string_view topic, std::string_view name, std::string_view value) {
  PlatformBridge::LogVantorTopicEvent(topic, name, !value.empty(), value);
}

void PhoneReports::Record(std::string_view name, const Json& values) {
  Tell(name, values.IsNull() ? "" : values.Text());
}
void PhoneReports::AdRecord(std::string_view json, std::string_view adChance) { Tell(adChance, json); }
void PhoneReports::BannerReturnRecord(std::string_view json, std::string_view adChance) {
  Tell(adChance, json);
}

}  // namespace game

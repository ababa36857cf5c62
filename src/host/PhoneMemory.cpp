#include "host/PhoneMemory.h"

#include <fmt/format.h>

#include <random>

#include "assets/Files.h"
#include "base/Clock.h"
#include "base/DateTime.h"
#include "device/Preferences.h"

namespace game {

using engine::DateTime;
using engine::Json;

namespace {

constexpr const char* fileName = "phone.json";

std::string NewUuid() {
  std::random_device luck;
  auto four = [&] { return luck() & 0xffff; };
  return fmt::format("{:04x}{:04x}-{:04x}-4{:03x}-{:04x}-{:04x}{:04x}{:04x}", four(), four(), four(),
                     four() & 0xfff, (four() & 0x3fff) | 0x8000, four(), four(), four());
}

}  // namespace

std::string PhoneMemory::Today() { return DateTime::Now().ToString("yyyy-MM-dd"); }

std::string PhoneMemory::Get(std::string_view name) { return Facts()[name].Plain(); }

void PhoneMemory::Set(std::string_view name, Json value) {
  if (Facts()[name] == value) return;
  Facts().Set(name, std::move(value));
  Save();
}

std::string PhoneMemory::Keep(std::string_view name, std::string value) {
  if (!Facts().Find(name)) Set(name, std::move(value));
  return Get(name);
}

Json& PhoneMemory::Facts() {
  if (!_facts.IsNull()) return _facts;
  auto text = engine::Files::ReadFile(engine::Preferences::Folder() / fileName);
  if (!text || !Json::TryParse(*text, _facts) || !_facts.IsObject()) {
    _facts = Json::Object(
        {{"uuid", NewUuid()}, {"first_day", Today()}, {"install_time", engine::Clock::UtcMillis()}});
    Save();
  }
  return _facts;
}

void PhoneMemory::Save() const {
  auto& folder = engine::Preferences::Folder();
  if (!folder.empty()) engine::Files::WriteFile(folder / fileName, _facts.Pretty());
}

std::vector<Json> PhoneMemory::Notifications() {
  auto now = DateTime::Now().ToString("yyyy-MM-ddTHH:mm:ss");
  std::vector<Json> coming;
  for (auto& one : Facts()["notifications"].Items())
    if (one["time"].AsText() > now) coming.push_back(one);
  return coming;
}

int PhoneMemory::Schedule(Json notification) {
  auto id = static_cast<int>(Facts()["last_notification"].AsInt()) + 1;
  auto coming = Notifications();
  notification.Set("id", id);
  coming.push_back(std::move(notification));
  Facts().Set("last_notification", id);
  Set("notifications", Json::Array(std::move(coming)));
  return id;
}

void PhoneMemory::Cancel(int id) {
  auto coming = Notifications();
  std::erase_if(coming, [&](const Json& one) { return one["id"].AsInt() == id; });
  Set("notifications", Json::Array(std::move(coming)));
}

}  // namespace game

#include "services/phone/NotificationManager.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <utility>

#include "host/PlatformBridge.h"
#include "scene/Object.h"
#include "services/localization/LocalizationManager.h"
#include "services/localization/ResourceLocator.h"
#include "services/phone/ReminderPlan.h"
#include "state/LogTag.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Reports.h"
#include "state/player/PlayerSwitches.h"

namespace game {

using engine::DateTime;

namespace {

constexpr std::string_view pendingKey = "NOTIFICATION_ID_LIST";
constexpr std::string_view ChannelId = "channel_id";
constexpr int highImportance = 4;

constexpr LogTag note("NotificationManager ");

// Plans call some languages as the game's texts do, others as phones do.
std::string Language() {
  auto languages = reminderPlan->Languages();
  std::string language = "en";
  for (const std::string& name :
       {ResourceLocator::GetLanguageCode(), std::string(LocalizationManager::Instance().GetSelectedCode())})
    if (std::ranges::find(languages, name) != languages.end() && name != "en") language = name;
  return language;
}

}  // namespace

void NotificationManager::Created() { Owner().KeepAcrossScenes(); }

void NotificationManager::Started() {
  InitIdList();
  PlatformBridge::RegisterNotificationChannel(ChannelId, "Default Channel", "Generic notifications",
                                              highImportance);
  TellOpening();
}

// The game may have been closed for good while notices were pending.
void NotificationManager::InitIdList() {
  if (!ManagerLocalData::HaveData(pendingKey)) return;
  auto stored = ManagerLocalData::GetTableData<std::vector<int>>(pendingKey);
  if (!stored) PlatformBridge::CancelAllNotifications();
  _idList = stored.value_or(std::vector<int>());
  CancelAllNotification();
}

void NotificationManager::Paused() {
  CancelAllNotification();
  if (PlayerSwitches::WantsNotices() && reminderPlan->isOn) SetNotification();
}

void NotificationManager::Resumed() {
  TellOpening();
  CancelAllNotification();
}

void NotificationManager::TellOpening() {
  engine::Json opening = PlatformBridge::GetOpeningNotification();
  if (opening.IsNull()) return;
  note("App was opened with notification id: {}", opening["id"].AsInt());
  Reports::Get().OpenedByReminder(opening["data"].AsText());
}

void NotificationManager::Hear(std::string_view message, const std::string& id) {
  if (message == "OnNotificationReceived") note("NotificationReceivedCallback receivedCallback id: {}", id);
}

void NotificationManager::CancelAllNotification() {
  if (!_idList.empty()) note("CancelAllNotification: {}", fmt::join(_idList, ","));
  for (int id : std::exchange(_idList, {})) PlatformBridge::CancelNotification(id);
  ManagerLocalData::ClearData(pendingKey);
}

void NotificationManager::SetNotification() {
  note("SetNotification Start");
  std::string language = Language();
  for (DateTime time : reminderPlan->Times()) {
    auto [id, type] = reminderPlan->Draw();
    if (id == -1) continue;
    auto [title, text] = reminderPlan->TitleAndText(id, language);
    if (!title.empty() && !text.empty()) SendNotification(title, text, time, id, type);
  }
  if (_idList.empty()) return;
  ManagerLocalData::SetTable(pendingKey, _idList);
  ManagerLocalData::SaveData();
  note("SetNotification: {}", fmt::join(_idList, ","));
}

void NotificationManager::SendNotification(std::string_view title, std::string_view content,
                                           DateTime fireTime, int id, const std::string& type) {
  PushIntentData data{
      .PushMode = "fixed_time_push",
      .PushType = type,
      .PushTypeID = id,
      .PushTime = fmt::format("{}{}", fireTime.Hour(), fireTime.Minute()),
      .PushDay = static_cast<int>((fireTime - DateTime::Now()).ticks / engine::TimeSpan::perDay)};
  _idList.push_back(
      PlatformBridge::ScheduleNotification(ChannelId, title, content, fireTime, engine::ToJson(data).Text()));
}

}  // namespace game

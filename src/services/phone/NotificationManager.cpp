#include "services/phone/NotificationManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "host/PlatformBridge.h"
#include "host/neighbours/Analytics.h"
#include "host/topics/VantorConfig.h"
#include "scene/Object.h"
#include "services/localization/ResourceLocator.h"
#include "state/ManagerLocalData.h"

namespace game {

using engine::DateTime;

void NotificationManager::Created() { Owner().KeepAcrossScenes(); }

void NotificationManager::Started() {
  // The game may have been closed for good while notices were pending.
  if (ManagerLocalData::HaveData(ManagerLocalData::NOTIFICATION_ID_LIST)) {
    auto stored = ManagerLocalData::GetTableData<std::vector<int>>(ManagerLocalData::NOTIFICATION_ID_LIST);
    if (!stored) PlatformBridge::CancelAllNotifications();
    _idList = stored.value_or(std::vector<int>());
    CancelAllNotification();
  }
  _language = ResourceLocator::GetLanguageCode();
  auto languages = VantorConfig::Instance().GetNotificationLanguages();
  if (std::ranges::find(languages, _language) == languages.end()) _language = "en";
}

void NotificationManager::Paused() {
  CancelAllNotification();
  if (VantorConfig::Instance().GetNotificationSwitch()) SetNotification();
}

void NotificationManager::Resumed() {
  engine::Json opening = PlatformBridge::GetOpeningNotification();
  if (!opening.IsNull()) Analytics::Get().LogLaunchFromPush(opening["data"].AsText());
  CancelAllNotification();
}

void NotificationManager::CancelAllNotification() {
  for (int id : std::exchange(_idList, {})) PlatformBridge::CancelNotification(id);
  ManagerLocalData::ClearData(ManagerLocalData::NOTIFICATION_ID_LIST);
}

void NotificationManager::SetNotification() {
  VantorConfig& rules = VantorConfig::Instance();
  for (DateTime time : rules.GetNotificationDateTimes()) {
    auto [id, type] = rules.GetNotificationIdAndType();
    if (id == -1) continue;
    auto [title, text] = rules.GetNotificationContentById(id, _language);
    if (title.empty() || text.empty()) continue;
    PushIntentData data{
        .PushMode = "fixed_time_push",
        .PushType = type,
        .PushTypeID = id,
        .PushTime = fmt::format("{}{}", time.Hour(), time.Minute()),
        .PushDay = static_cast<int>((time - DateTime::Now()).ticks / engine::TimeSpan::perDay)};
    _idList.push_back(PlatformBridge::ScheduleNotification(title, text, time, engine::ToJson(data).Text()));
  }
  if (_idList.empty()) return;
  ManagerLocalData::SetTable(ManagerLocalData::NOTIFICATION_ID_LIST, _idList);
  ManagerLocalData::SaveData();
}

}  // namespace game

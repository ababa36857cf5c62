#include "menus/shortcuts/ShortcutPlan.h"

#include <algorithm>
#include <array>
#include <optional>

#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/store/DayCounter.h"

namespace game {

using engine::Json;

namespace {

constexpr std::string_view quotasKey = "MAIN_GAME_SHORTCUT_SHOW_TIME";
constexpr std::array<std::string_view, 4> names{"shortcut_dc_incomplete", "shortcut_event_reminder",
                                                "shortcut_bundle_result", "shortcut_minigame_reminder"};

std::optional<ShortcutKind> KindNamed(std::string_view name) {
  auto found = std::ranges::find(names, name);
  if (found == names.end()) return {};
  return static_cast<ShortcutKind>(found - names.begin());
}

void AddQuota(ShortcutQuotas& quotas, std::string_view name, int quota) {
  auto kind = KindNamed(name);
  if (!kind) {
    LogHelper::LogFormat("eShortcutType不包括配置类型 {}", name);
  } else if (std::ranges::find(quotas, *kind, &ShortcutQuotas::value_type::first) == quotas.end()) {
    quotas.emplace_back(*kind, quota);
  }
}

std::string Written(const ShortcutQuotas& quotas) {
  Json::Members members;
  for (auto& [kind, quota] : quotas) members.emplace_back(NameOf(kind), quota);
  return Json::Object(std::move(members)).Text();
}

}  // namespace

std::string_view NameOf(ShortcutKind kind) { return names.at(static_cast<size_t>(kind)); }

ShortcutPlan ShortcutPlan::Read(const Topic& topic) {
  Topic signs = topic / "shortcut_icons_strategy" / "maingame_shortcut_control";
  ShortcutPlan plan{.isOn = signs.IsOn("maingame_shortcut_switch")};
  signs.Read("round_interval", plan.roundsBetween);
  signs.ReadTogether(TopicMember{"shortcut_type_and_priority", plan.kinds, {"shortcut_dc_incomplete"}},
                     TopicMember{"daily_show_max_times", plan.timesADay, {3}});
  return plan;
}

ShortcutQuotas ShortcutPlan::TakeToday() const {
  DayCounter begun("LAST_OPEN_Main_GAME_TIME", "yyyy/MM/dd");
  ShortcutQuotas quotas;
  if (begun.Today() > 0) {
    Json stored;
    if (Json::TryParse(ManagerLocalData::GetStringData(quotasKey), stored) && stored.IsObject()) {
      for (auto& [name, left] : stored.All()) AddQuota(quotas, name, static_cast<int>(left.AsInt()));
      return quotas;
    }
  }
  for (size_t i = 0; i < kinds.size(); ++i)
    AddQuota(quotas, kinds[i], i < timesADay.size() ? timesADay[i] : 0);
  Store(quotas);
  // Some scenes store no tables. The day only counts as begun when its quotas are stored; else the next call
  // would find yesterday's.
  if (ManagerLocalData::GetStringData(quotasKey) == Written(quotas)) begun.Add();
  ManagerLocalData::SaveData();
  return quotas;
}

void ShortcutPlan::Store(const ShortcutQuotas& quotas) {
  ManagerLocalData::SetTableData(quotasKey, Json::Parse(Written(quotas)));
}

}  // namespace game

/*
 * Turns remote configuration records into decisions about the home page, the main game's
 * shortcuts, vibration and notifications. The home page rules weigh the configuration against the
 * player's progress, and the vibration and notification getters read their record on each call.
 * The shortcut quotas work differently: they are drawn from the configuration once a day, then
 * live in local data, and from there on the stored numbers count. Entries that don't fit, such as
 * an unknown shortcut name or a malformed time, are left out, and lookups that find nothing give
 * an empty result or -1.
 */
#include <fmt/ranges.h>

#include <algorithm>
#include <array>

#include "app/Tools.h"
#include "host/beans/Menus.h"
#include "host/beans/Notifications.h"
#include "host/beans/Vibration.h"
#include "host/topics/VantorConfig.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"
#include "state/store/DayCounter.h"

namespace game {

using engine::DateTime;
using engine::Json;

// --- where the game opens ---

bool TrafficControlConfig::IsShowHomeMainPage() const {
  // The switch comes before all else: while it is off, no progress or unlocked feature brings the
  // home page up.
  if (!menu_homepage_switch) return false;
  // A negative round_start disables this test and leaves the decision to the features below.
  // Otherwise both counts add up: with round_start 5, a total of 3 rounds and 2 journey levels is
  // enough.
  if (round_start >= 0 && PlayerProfile::TotalRound() + PlayerProfile::JourneyLevelCount() >= round_start)
    return true;
  // One listed feature that is open suffices. A name other than these three matches nothing, and
  // an empty list gives false.
  return std::ranges::any_of(feature_unlock, [](const std::string& feature) {
    return (feature == "dc" && DailyChallenge::Get().IsUnlocked()) ||
           (feature == "event" && Journey::Get().IsOpen()) ||
           (feature == "minigame" && MiniGames::Get().IsFirstUnlocked());
  });
}

// Stricter than IsShowHomeMainPage: opening with a type whose guide the player has already had
// gives false, and so does a single quit setting that leads anywhere but to the home page.
bool TrafficControlConfig::IsOnlyStartHomeMainPage(std::string_view openType) const {
  if (openType == "minigame" && PlayerProfile::AreMiniGamesGuided()) return false;
  if (openType == "events" && PlayerProfile::IsJourneyGuided()) return false;
  for (auto* quit : {&classic_quit, &classic_gameover_quit, &event_quit, &dc_quit, &minigame_quit})
    if (*quit != "homepage") return false;
  return IsShowHomeMainPage();
}

// The first two names are shifted against the fields: "homepage" reads classic_quit, while
// "classic" reads classic_gameover_quit. An unknown type falls back to "homepage".
std::string TrafficControlConfig::QuitBackType(std::string_view quitType) const {
  if (quitType == "homepage") return classic_quit;
  if (quitType == "classic") return classic_gameover_quit;
  if (quitType == "event") return event_quit;
  if (quitType == "dc") return dc_quit;
  if (quitType == "minigame") return minigame_quit;
  return "homepage";
}

// --- shortcuts in the main game ---

namespace {

constexpr std::string_view quotasKey = "MAIN_GAME_SHORTCUT_SHOW_TIME";
// The position of a name is the numeric value of its eShortcutType, in both directions, so the
// order must follow the enum. The names are also the keys of the stored quotas; renaming one makes
// AddQuota drop the entry already stored under it.
constexpr std::array<std::string_view, 4> shortcutNames{"shortcut_dc_incomplete", "shortcut_event_reminder",
                                                        "shortcut_bundle_result",
                                                        "shortcut_minigame_reminder"};

std::optional<eShortcutType> ShortcutNamed(std::string_view name) {
  auto found = std::ranges::find(shortcutNames, name);
  if (found == shortcutNames.end()) return {};
  return static_cast<eShortcutType>(found - shortcutNames.begin());
}

// Unknown names are logged and skipped. Of a name that comes twice the first quota stays, so a
// repeated entry can neither raise nor reset it.
void AddQuota(ShortcutQuotas& quotas, std::string_view name, int quota) {
  auto type = ShortcutNamed(name);
  if (!type) {
    LogHelper::LogFormat("eShortcutType不包括配置类型 {}", name);
  } else if (std::ranges::find(quotas, *type, &ShortcutQuotas::value_type::first) == quotas.end()) {
    quotas.emplace_back(*type, quota);
  }
}

// Gives the stored form of the quotas, in their own order. Saving and the check after saving both
// use it, so that equal quotas compare as equal texts.
std::string Written(const ShortcutQuotas& quotas) {
  Json::Members members;
  for (auto& [type, quota] : quotas) members.emplace_back(shortcutNames[static_cast<size_t>(type)], quota);
  return Json::Object(std::move(members)).Text();
}

}  // namespace

int VantorConfig::GetRoundInterval() { return TrafficControlConfig()->round_interval; }
bool VantorConfig::GetMaingameShortcutSwitch() { return TrafficControlConfig()->maingame_shortcut_switch; }

// Gives the quotas left for today. The first call of a day fills them from the configuration and
// stores them; later calls read them back, including whatever SaveShortcutShowTimeDictionary has
// written since.
ShortcutQuotas VantorConfig::GetShortcutShowTimeDictionary() {
  DayCounter begun("LAST_OPEN_Main_GAME_TIME", "yyyy/MM/dd");
  ShortcutQuotas quotas;
  if (begun.Today() > 0) {
    Json stored;
    // If the stored text isn't a JSON object, the code falls through and builds the quotas from
    // the configuration again, even in the middle of a day.
    if (Json::TryParse(ManagerLocalData::GetStringData(quotasKey), stored) && stored.IsObject()) {
      for (auto& [name, left] : stored.All()) AddQuota(quotas, name, static_cast<int>(left.AsInt()));
      return quotas;
    }
  }
  auto& config = *TrafficControlConfig();
  // The two lists belong together by index, and the order of the types is kept in the result. A
  // type without a maximum gets 0: with three types and the maxima 5 and 2, the third may not show
  // at all.
  for (size_t i = 0; i < config.shortcut_type_and_priority.size(); ++i)
    AddQuota(quotas, config.shortcut_type_and_priority[i],
             i < config.daily_show_max_times.size() ? config.daily_show_max_times[i] : 0);
  SaveShortcutShowTimeDictionary(quotas);
  // Some scenes store no tables. The day only counts as begun when its quotas are stored; else the next call
  // would find yesterday's.
  if (ManagerLocalData::GetStringData(quotasKey) == Written(quotas)) begun.Add();
  ManagerLocalData::SaveData();
  return quotas;
}

// Replaces the whole table, so a type missing from the quotas is gone from the store too. This
// doesn't call ManagerLocalData::SaveData; the getter above does that itself after saving.
void VantorConfig::SaveShortcutShowTimeDictionary(const ShortcutQuotas& quotas) {
  ManagerLocalData::SetTableData(quotasKey, Json::Parse(Written(quotas)));
}

// --- vibration ---

const std::string& VantorConfig::GetShakeESID() { return ShakeConfig()->ESID; }
// Only the exact text "on" counts; an empty or differently written value means off.
bool VantorConfig::GetShakeSwitch() { return ShakeConfig()->switchflag == "on"; }
bool VantorConfig::IsUseHapticFeedback() { return ShakeConfig()->VibrationMode == "haptics"; }

// The result refers to the configuration record or to a shared empty list, so nothing is copied.
// Without a vibration for the mode the amplitude comes back empty, but repeat keeps the value the
// caller gave it.
const std::vector<int64_t>& VantorConfig::GetShakeStrategyByMode(int vibratorMode, std::string& amplitude,
                                                                 int& repeat) {
  // In the order of the vibration manager's modes; the rise of several rows has no vibration of its own.
  using Moment = ShakeStrategy game::ShakeConfig::*;
  constexpr std::array<Moment, 19> moments{&game::ShakeConfig::remove,
                                           &game::ShakeConfig::combo,
                                           &game::ShakeConfig::special_gold,
                                           &game::ShakeConfig::special_blue_select,
                                           &game::ShakeConfig::special_blue_split,
                                           &game::ShakeConfig::bestscore_ingame,
                                           &game::ShakeConfig::bestscore_roundover,
                                           &game::ShakeConfig::move,
                                           &game::ShakeConfig::roundover,
                                           &game::ShakeConfig::play,
                                           &game::ShakeConfig::replay,
                                           &game::ShakeConfig::upward,
                                           nullptr,
                                           &game::ShakeConfig::event_items_collect,
                                           &game::ShakeConfig::event_move,
                                           &game::ShakeConfig::event_remove,
                                           &game::ShakeConfig::bomber,
                                           &game::ShakeConfig::hammer,
                                           &game::ShakeConfig::shuffle};
  static const std::vector<int64_t> still;
  // A negative mode turns into a huge number here, so the single upper bound check below rejects
  // it as well.
  auto place = static_cast<size_t>(vibratorMode);
  amplitude.clear();
  if (place >= moments.size() || !moments[place]) return still;
  auto& moment = (*ShakeConfig()).*moments[place];
  // The intensities travel as one text: 50 and 100 become "50,100".
  amplitude = fmt::to_string(fmt::join(moment.vibration_intensity, ","));
  repeat = moment.repeat;
  return moment.mode;
}

// --- notifications ---

bool VantorConfig::GetNotificationSwitch() { return NotificationVTConfig()->PushSwitch; }

// Combines each valid time with each push day, counted from today. "8:30" with the days 1 and 3
// gives two entries, tomorrow and in three days, both at 8:30.
std::vector<DateTime> VantorConfig::GetNotificationDateTimes() {
  auto& push = NotificationVTConfig()->Strategy.FixedTimePush;
  std::vector<DateTime> times;
  for (auto& text : push.PushTime) {
    auto colon = text.find(':');
    int hour = Tools::ParseInt(text.substr(0, colon));
    // Takes what stands between the first colon and a second one or the end, so "8:30:00" also
    // gives 30. Without a colon the minute is -1, which the range check turns down.
    int minute = colon == text.npos
                     ? -1
                     : Tools::ParseInt(text.substr(colon + 1, text.find(':', colon + 1) - colon - 1));
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59) {
      LogHelper::LogErrorFormat("GetNotificationDateTimes Error: {}: expected hour:minute", text);
      continue;
    }
    auto today = DateTime::Today().AddMinutes(hour * 60 + minute);
    for (int day : push.PushDay) times.push_back(today.AddDays(day));
  }
  return times;
}

// Draws a type by weight, then one of its ids. The three lists are parallel, so if their lengths
// differ, or there are no types, the answer is -1 with an empty type.
std::pair<int, std::string> VantorConfig::GetNotificationIdAndType() {
  auto& push = NotificationVTConfig()->Strategy.FixedTimePush;
  auto& types = push.PushTypeAvailable;
  if (types.empty() || push.PushTypeWeight.size() != types.size() ||
      push.PushTypeIdList.size() != types.size())
    return {-1, ""};
  // A copy, because the weight set to 0 below holds for this draw only and must not change the
  // configuration record.
  auto weights = push.PushTypeWeight;
  for (size_t i = 0; i < types.size(); ++i)
    if (types[i] == "dc_play" && !DailyChallenge::Get().IsOpen()) weights[i] = 0;

  int drawn = Tools::GetListIndexByWeight(weights);
  if (drawn < 0) return {-1, ""};
  auto place = static_cast<size_t>(drawn);
  auto& ids = push.PushTypeIdList[place];
  // A type without ids still returns its name, with -1 as id, so a caller has to check the id and
  // not just the type.
  int id = ids.empty()
               ? -1
               : ids[static_cast<size_t>(Tools::GetNumFromRange(0, static_cast<int>(ids.size()) - 1))];
  return {id, types[place]};
}

// An unknown id gives two empty texts. Title and content are looked up separately, so one may be
// empty when only that one lacks the language.
std::pair<std::string, std::string> VantorConfig::GetNotificationContentById(int id,
                                                                             std::string_view language) {
  auto& list = NotificationVTConfig()->Content.PushList;
  auto item = std::ranges::find(list, id, &NotificationListItem::Id);
  if (item == list.end()) return {};
  auto in = [&](const std::vector<NotificationContentItem>& texts) {
    auto text = std::ranges::find(texts, language, &NotificationContentItem::Language);
    return text == texts.end() ? std::string() : text->Text;
  };
  return {in(item->Title), in(item->Content)};
}

// Only the titles of the first notification are consulted; it stands for the whole list. Each
// language appears once, in the order of its first title.
std::vector<std::string> VantorConfig::GetNotificationLanguages() {
  std::vector<std::string> languages;
  auto& list = NotificationVTConfig()->Content.PushList;
  if (list.empty()) return languages;
  for (auto& title : list.front().Title)
    if (std::ranges::find(languages, title.Language) == languages.end()) languages.push_back(title.Language);
  return languages;
}

}  // namespace game

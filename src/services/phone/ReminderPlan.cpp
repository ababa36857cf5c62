#include "services/phone/ReminderPlan.h"

#include <algorithm>

#include "app/Tools.h"
#include "state/LogHelper.h"
#include "state/neighbours/DailyChallenge.h"

namespace game {

using engine::DateTime;

ReminderPlan ReminderPlan::Read(const Topic& topic) {
  return {topic.IsOn("push_switch/push_switch"), topic.Whole<Strategy>("push_strategy"),
          topic.Whole<Texts>("push_content_list")};
}

std::vector<DateTime> ReminderPlan::Times() const {
  std::vector<DateTime> times;
  for (auto& text : strategy.fixedTimes.times) {
    auto colon = text.find(':');
    int hour = Tools::ParseInt(text.substr(0, colon));
    int minute = colon == text.npos
                     ? -1
                     : Tools::ParseInt(text.substr(colon + 1, text.find(':', colon + 1) - colon - 1));
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59) {
      LogHelper::LogErrorFormat("GetNotificationDateTimes Error: {}: expected hour:minute", text);
      continue;
    }
    auto today = DateTime::Today().AddMinutes(hour * 60 + minute);
    for (int day : strategy.fixedTimes.days) times.push_back(today.AddDays(day));
  }
  return times;
}

std::pair<int, std::string> ReminderPlan::Draw() const {
  auto& kinds = strategy.fixedTimes.kinds;
  auto& ids = strategy.fixedTimes.texts;
  auto weights = strategy.fixedTimes.weights;
  if (kinds.empty() || weights.size() != kinds.size() || ids.size() != kinds.size()) return {-1, ""};
  for (size_t i = 0; i < kinds.size(); ++i)
    if (kinds[i] == "dc_play" && !DailyChallenge::Get().IsOpen()) weights[i] = 0;

  int drawn = Tools::GetListIndexByWeight(weights);
  if (drawn < 0) return {-1, ""};
  auto place = static_cast<size_t>(drawn);
  auto& own = ids[place];
  int id = own.empty()
               ? -1
               : own[static_cast<size_t>(Tools::GetNumFromRange(0, static_cast<int>(own.size()) - 1))];
  return {id, kinds[place]};
}

std::pair<std::string, std::string> ReminderPlan::TitleAndText(int id, std::string_view language) const {
  auto item = std::ranges::find(texts.list, id, &Text::id);
  if (item == texts.list.end()) return {};
  auto in = [&](const std::vector<Words>& all) {
    auto words = std::ranges::find(all, language, &Words::language);
    return words == all.end() ? std::string() : words->text;
  };
  return {in(item->title), in(item->content)};
}

std::vector<std::string> ReminderPlan::Languages() const {
  std::vector<std::string> languages;
  if (texts.list.empty()) return languages;
  for (auto& title : texts.list.front().title)
    if (std::ranges::find(languages, title.language) == languages.end()) languages.push_back(title.language);
  return languages;
}

}  // namespace game

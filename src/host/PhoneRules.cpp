#include "host/PhoneRules.h"

#include "app/Tools.h"
#include "host/PlatformBridge.h"
#include "host/topics/RemoteRecord.h"
#include "state/LogHelper.h"

namespace game {

namespace {

struct FirstRatePrompt {
  std::vector<int> days;
  std::string unit;
  int times = 0;
  Fields(As(days, "day"), unit, As(times, "time"))
};
struct NextRatePrompt {
  std::vector<int> days;
  std::string unit;
  int times = 0;
  std::string mode;
  Fields(As(days, "day_interval"), unit, As(times, "time"), mode)
};

// When the player is asked for stars.
struct RatePlan {
  struct Prompts {
    std::optional<FirstRatePrompt> first;
    std::vector<NextRatePrompt> next;
    int most = 0;
    Fields(As(first, "first_popup_time"), As(next, "follow_up_popup_time"), As(most, "rate_max_count"))
  };

  Prompts prompts;
  std::vector<int> roundsWithoutAds;
  Fields(prompts, roundsWithoutAds)

  static RatePlan Read(const Topic& topic) {
    RatePlan plan;
    topic.Read("popup_time/popup_time", plan.prompts);
    topic.Read("popup_time/popup_time_with_no_ads_round", plan.roundsWithoutAds);
    return plan;
  }
};
RemoteRecord<RatePlan> ratePlan{"topic-8q3dtsb6x"};

std::optional<int> First(const std::vector<int>& list) {
  return list.empty() ? std::nullopt : std::optional(list.front());
}

// "[first day, first chance, last chance, first cap, last cap, days]", with three more numbers for the start
// of the game.
Entrance ReadEntrance(std::string_view text) {
  Entrance entrance;
  if (text.empty()) return entrance;

  std::vector<std::string_view> parts{""};
  for (const char& c : text) {
    if (c == ',' || c == '[' || c == ']') {
      parts.emplace_back(&c + 1, 0);
    } else {
      auto& part = parts.back();
      part = {part.empty() ? &c : part.data(), part.size() + 1};
    }
  }
  auto whole = [&](size_t place, int& into) {
    if (place < parts.size()) into = Tools::ParseInt(parts[place]);
  };
  auto real = [&](size_t place, float& into) {
    if (place < parts.size()) into = Tools::ParseFloat(parts[place]);
  };
  whole(1, entrance.startday);
  real(2, entrance.startrate);
  real(3, entrance.toprate);
  whole(4, entrance.startcap);
  whole(5, entrance.topcap);
  whole(6, entrance.duration);
  if (parts.size() == 11) {  // nine numbers in brackets
    whole(7, entrance.independentColdTime);
    whole(8, entrance.waitTime);
    whole(9, entrance.popInGameTime);
  }
  if (parts.size() < 7) LogHelper::LogErrorFormat("GetEntrance: {}: expected six or nine numbers", text);
  return entrance;
}

Topic Hints() { return Topic("topic-8z7v3r9sr"); }

}  // namespace

bool PhoneRules::Switch(std::string_view key) { return PlatformBridge::getConfigBoolean(key, false); }

RatePromptRules PhoneRules::RatePrompt() {
  auto& prompts = ratePlan->prompts;
  RatePromptRules rules{.mostPrompts = prompts.most, .roundsWithoutAds = ratePlan->roundsWithoutAds};
  if (auto& first = prompts.first) rules.first = {first->unit, first->times, First(first->days)};
  if (!prompts.next.empty()) {
    auto& next = prompts.next.front();
    rules.next = {next.unit, next.times, First(next.days), next.mode == "one_time"};
  }
  return rules;
}

InterAdsConfig PhoneRules::InterAds() {
  Topic topic("topic-8c4cu59nz");
  auto plan = [&](std::string_view entrance, std::string_view otherwise) {
    return ReadEntrance((topic / "entrance_plan").Text(entrance, otherwise));
  };
  constexpr std::string_view never = "[0,0,0,0,0,1]", neverAtStart = "[0,0,0,0,0,1,30,5,2]";
  InterAdsConfig config{.cool_time = static_cast<float>(topic.Number("cool_time", 0)),
                        .start_time_unit = topic.Text("start_time/unit", "day"),
                        .start_time_num = 1,
                        .roundover = plan("roundover", "[1,1,1,0,0,1]"),
                        .roundstart = plan("roundstart", never),
                        .coldstart = plan("coldstart", neverAtStart),
                        .warmstart = plan("warmstart", neverAtStart),
                        .replay = plan("replay", never),
                        .bonusgameover = plan("bonusgameover", never)};
  topic.Read("start_time/num", config.start_time_num);
  return config;
}

bool PhoneRules::HintSwitch() { return Hints().Flag("hint_option_show_switch", true); }
bool PhoneRules::HintIntroductionSwitch() { return Hints().Flag("inform_strategy"); }

}  // namespace game

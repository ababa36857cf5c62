#include "board/tools/ToolChestPlan.h"

#include "base/Log.h"

namespace game {

ToolChestPlan ToolChestPlan::Read(const Topic& topic) {
  auto report = [](std::string_view member) {
    engine::Log::Error("vt配置解析TIME_LIMITED_REWARD的{}失败", member);
  };
  Topic outer = topic / "box_show_strategy", box = outer / "box_show_strategy";
  ToolChestPlan plan{.isOn = topic.Flag("switch"),
                     .opensByItself = outer.IsOn("box_show_force_pop_up/show_switch"),
                     .secondsBetweenOpenings = 1800,
                     .seconds = 20,
                     .replacesGold = topic.IsOn("replace_gold_popup_switch/replace_switch"),
                     .toast = {"off", 5, {3, 6, 9, 12, 15}}};
  if (!topic.Read("appear_strategy", plan.rules)) report("appear_strategy");
  box.Read("box_show_time/countdown", plan.seconds);
  box.Read("box_show_limited/each_one_time_interval", plan.secondsBetween);
  box.Read("box_show_limited/one_round_max", plan.mostPerRound);
  outer.Read("box_show_force_pop_up/cd", plan.secondsBetweenOpenings);
  if (!outer.Read("box_toast", plan.toast)) {
    plan.toast = {"off", 999, {}};
    report("boxToast");
  }
  outer.Read("box_show_location", plan.place);
  if (!topic.Read("replace_gold_popup_switch/action", plan.forGold)) report("GoldAction");
  return plan;
}

}  // namespace game

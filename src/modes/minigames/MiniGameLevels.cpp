#include "modes/minigames/MiniGameLevels.h"

#include <algorithm>

#include "base/Strings.h"
#include "host/beans/MiniGameLevels.h"
#include "host/beans/MiniGameList.h"
#include "host/topics/MiniGameVantorConfig.h"
#include "host/topics/VantorManager.h"
#include "modes/minigames/LeverDifficulty.h"
#include "state/ManagerLocalData.h"
#include "state/MiniGameFacts.h"

namespace game {

int MiniGameLevels::Level(MiniGameType game) {
  auto found = _levels->find(KeyOf("", game));
  return found == _levels->end() ? 1 : found->second;
}

void MiniGameLevels::Set(MiniGameType game, int level) {
  _levels.Get()[KeyOf("", game)] = level;
  _levels.StoreAlways();
  ManagerLocalData::SaveData();
}

int MiniGameLevels::Count(MiniGameType game) const {
  const Lv_num_strategyItem& rule = LeverDifficulty::LevelGrowth().lv_num_strategy;
  return std::min(rule.lv_num_max, rule.lv_num_initi + std::max(_order.PlaceOf(game), 0) * rule.lv_num_add);
}

int MiniGameLevels::Shown(MiniGameType game) {
  int level = Level(game);
  return level < Count(game) ? level : -1;
}
int MiniGameLevels::Reported(MiniGameType game) {
  int shown = Shown(game);
  return shown < 0 ? shown : shown - 1;
}

// They are configured as shares of the way.
std::vector<int> MiniGameLevels::WithGifts(MiniGameType game) const {
  const auto& shares = MiniGameVantorConfig::Instance().GetMacroRewardStrategy()->reward_timing;
  auto place = static_cast<size_t>(std::max(_order.PlaceOf(game), 0));
  std::vector<int> levels;
  if (place >= shares.size()) return levels;
  for (float share : shares[place]) {
    int level = static_cast<int>(share * static_cast<float>(Count(game)));
    if (level != 0 && (levels.empty() || levels.back() != level)) levels.push_back(level);
  }
  return levels;
}

bool MiniGameLevels::HasGift(MiniGameType game) {
  return VantorManager::GetChapterRewardStrategySwitch() &&
         std::ranges::count(WithGifts(game), Level(game)) > 0;
}

std::string MiniGameLevels::TakeGift(MiniGameType game) {
  std::string name = KeyOf("", game);
  const auto& all = MiniGameVantorConfig::Instance().GetChapterRewardStrategy()->chapter_reward_strategy;
  auto own = std::ranges::find_if(
      all, [&](const auto& gifts) { return engine::SameIgnoringCase(gifts.chapter_content, name); });
  if (own == all.end()) return "";
  const std::vector<std::string>& gifts = own->reward_info.reward_id;
  int& given = _gifts.Get()[name];
  if (given < 0 || static_cast<size_t>(given) >= gifts.size()) return "";
  const std::string& gift = gifts[static_cast<size_t>(given++)];
  _gifts.StoreAlways();
  return gift;
}

}  // namespace game

#include "modes/minigames/MiniGameLevels.h"

#include <algorithm>

#include "base/Strings.h"
#include "host/topics/RemoteRecord.h"
#include "modes/minigames/LeverGrowth.h"
#include "state/ManagerLocalData.h"
#include "state/MiniGameFacts.h"

namespace game {

namespace {

constexpr std::string_view giftsTopic = "topic-8v0ff885i";

// What the levels give. The places are shares of the way, a list for each game in the player's order.
struct MiniGameGifts {
  struct Ids {
    std::vector<std::string> ids;
    Fields(As(ids, "reward_id"))
  };
  struct OfGame {
    std::string game;
    Ids gifts;
    Fields(As(game, "chapter_content"), As(gifts, "reward_info"))
  };
  struct All {
    std::vector<OfGame> games;
    Fields(As(games, "chapter_reward_strategy"))
  };
  struct Places {
    std::vector<std::vector<float>> shares;
    Fields(As(shares, "reward_timing"))
  };
  All gifts;
  Places places;
  Fields(gifts, places)
  static MiniGameGifts Read(const Topic& topic) {
    return {topic.Whole<All>("reward_info"), topic.Whole<Places>("macro_reward_strategy")};
  }
};
const RemoteRecord<MiniGameGifts> gifts{giftsTopic};

}  // namespace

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
  const LevelGrowth::Count& levels = LevelGrowth::Now().levels;
  return std::min(levels.most, levels.first + std::max(_order.PlaceOf(game), 0) * levels.more);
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
  const std::vector<std::vector<float>>& shares = gifts->places.shares;
  auto place = static_cast<size_t>(std::max(_order.PlaceOf(game), 0));
  std::vector<int> levels;
  if (place >= shares.size()) return levels;
  for (float share : shares[place]) {
    int level = static_cast<int>(share * static_cast<float>(Count(game)));
    if (level != 0 && (levels.empty() || levels.back() != level)) levels.push_back(level);
  }
  return levels;
}

bool MiniGameLevels::HasGifts() { return Topic(giftsTopic).Flag("switch"); }
bool MiniGameLevels::HasGift(MiniGameType game) {
  return HasGifts() && std::ranges::count(WithGifts(game), Level(game)) > 0;
}

std::string MiniGameLevels::TakeGift(MiniGameType game) {
  std::string name = KeyOf("", game);
  const std::vector<MiniGameGifts::OfGame>& all = gifts->gifts.games;
  auto own = std::ranges::find_if(
      all, [&](const MiniGameGifts::OfGame& one) { return engine::SameIgnoringCase(one.game, name); });
  if (own == all.end()) return "";
  const std::vector<std::string>& ids = own->gifts.ids;
  int& given = _gifts.Get()[name];
  if (given < 0 || static_cast<size_t>(given) >= ids.size()) return "";
  const std::string& gift = ids[static_cast<size_t>(given++)];
  _gifts.StoreAlways();
  return gift;
}

}  // namespace game

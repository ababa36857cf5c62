#include "board/fragments/Fragments.h"

#include "app/Resets.h"
#include "base/Log.h"
#include "base/Random.h"
#include "board/model/ConfigTableLoader.h"

namespace game {

namespace {

struct FragmentDeadConfig {
  std::vector<FragmentDeadItem> data_fragment_dead;
  Fields(data_fragment_dead)
};

Fragments::Groups groups;

}  // namespace

void Fragments::LoadData() {
  Resets::Add(&Reset);
  Reset();
  auto table = ConfigTableLoader::LoadTable<FragmentDeadConfig>("data_fragment_dead");
  if (table.data_fragment_dead.empty())
    engine::Log::Error("data_fragment_dead 配置表错误！！！ 请检查数据个数！！！");
  for (FragmentDeadItem& item : table.data_fragment_dead)
    groups[item.fragment_difficulty].push_back(std::move(item));
}

const Fragments::Groups& Fragments::All() { return groups; }
void Fragments::Reset() { groups.clear(); }

std::optional<FragmentDeadItem> FragmentDeck::Draw(int difficulty) {
  if (_left.empty()) _left = Fragments::All();
  auto group = _left.find(difficulty);
  if (group == _left.end()) return {};
  auto drawn =
      group->second.begin() + engine::Random::Shared().Int(0, static_cast<int>(group->second.size()) - 1);
  FragmentDeadItem item = std::move(*drawn);
  group->second.erase(drawn);
  if (group->second.empty()) _left.clear();
  return item;
}

}  // namespace game

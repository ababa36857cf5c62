#include "board/fragments/Fragments.h"

#include "app/Resets.h"
#include "app/tools/LevelUtils.h"
#include "base/Log.h"
#include "base/Random.h"
#include "board/model/ConfigTableLoader.h"
#include "board/rules/Board.h"

namespace game {

namespace {

struct FragmentDeadConfig {
  std::vector<FragmentDeadItem> data_fragment_dead;
  Fields(data_fragment_dead)
};

Fragments::Groups groups;

Block BlockOf(LevelUtils::Block numbers) {
  engine::Json record;
  numbers.resize(6);
  engine::ToJson(numbers, record);
  return engine::FromJson<Block>(record);
}

}  // namespace

std::vector<Row> FragmentDeadItem::Rows() const {
  std::vector<Row> rows;
  if (fragment_data.empty()) return rows;
  for (auto& [row, blocks] : LevelUtils::MapStrToLevelDic(fragment_data, Board::columns)) {
    Row& made = rows.emplace_back();
    for (auto& block : blocks) made.push_back(BlockOf(block));
  }
  return rows;
}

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

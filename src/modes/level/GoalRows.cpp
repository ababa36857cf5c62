#include "modes/level/GoalRows.h"

#include "base/Random.h"
#include "board/model/CurrentBoard.h"
#include "state/LogHelper.h"

namespace game {

void GoalRows::Begin(int script) {
  _script = DifficultyScript(std::to_string(script), _scripts);
  _goldRows = _blocksAtLastGold = 0;
  _rowsSinceFragment = _rowsBetweenFragments = _longerWait = 0;
}

void GoalRows::Progressed(int done, int all) {
  _progress = all == 0 ? 0 : static_cast<float>(done) / static_cast<float>(all);
  _script.Progressed(all == 0 ? 0 : done * 100 / all);
}

int GoalRows::HelpChance(int fragmentRows) const {
  std::optional<int> usual = UsualHelpChance();
  if (!usual || (fragmentRows > 0 && !_script.HelpsInFragments())) return 0;
  return _script.HelpChance(*usual, CurrentBoard::FreeRows());
}
void GoalRows::Helped(int& rescues) { _script.Helped(CurrentBoard::FreeRows(), rescues); }

bool GoalRows::DrawGold(int blocks) const {
  const GoldRowPlan::Rows& plan = _gold.rows;
  if (_goldRows >= plan.most || plan.chances.empty()) return false;
  if (_blocksAtLastGold != 0 && blocks - _blocksAtLastGold < plan.blocksBetween) return false;
  if (plan.part.size() != 2 || _progress < plan.part[0] || _progress > plan.part[1]) return false;
  return engine::Random::Shared().Real() < plan.chances[static_cast<size_t>(_goldRows) % plan.chances.size()];
}

void GoalRows::GoldRowMade(int blocks) {
  ++_goldRows;
  _blocksAtLastGold = blocks;
}

bool GoalRows::TakeFragmentTurn() {
  ++_rowsSinceFragment;
  if (_rowsBetweenFragments == 0) _rowsBetweenFragments = _script.RowsBetweenFragments();
  return _rowsSinceFragment >= _rowsBetweenFragments && _script.WantsFragment();
}

void GoalRows::FragmentBegins() {
  _rowsSinceFragment = 0;
  _rowsBetweenFragments = _script.RowsBetweenFragments() + _longerWait;
  LogHelper::LogFormat("AdjustFragmentCd 插入新片段 设置下个片段CD为{}", _rowsBetweenFragments);
}

std::optional<int> GoalRows::WaitAfterGold() const {
  const GoldRowPlan::Wait& wait = _gold.afterGold.fragments;
  if (engine::Random::Shared().Real() < wait.chance) return wait.rows;
  LogHelper::Log("AdjustFragmentCd DifficultyAfterRevive 未命中");
  return {};
}

void GoalRows::WaitLonger(int rows) {
  _longerWait += rows;
  _rowsBetweenFragments += rows;
  LogHelper::LogFormat("AdjustFragmentCd 命中 cd增加{}", rows);
}

}  // namespace game

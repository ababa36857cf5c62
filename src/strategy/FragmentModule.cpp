#include "strategy/FragmentModule.h"

#include <algorithm>
#include <map>

#include "app/Tools.h"
#include "host/PlatformBridge.h"
#include "host/beans/LineStrategy.h"
#include "host/topics/MainGameVantorConfig.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"

namespace game {

namespace {

constexpr std::string_view fragmentModule = "weapon_fragment_insert", rescueModule = "nearly_die_rescue";
constexpr std::string_view moduleKey = "CurWeaponName", rowsKey = "CurInsertFragmentData",
                           difficultyKey = "CurInsertFragmentDiff";

const MainGameWeaponModuleConfig* ConfigOf(const std::string& module) {
  if (module.empty()) return nullptr;
  return MainGameVantorConfig::Instance().GetMainGameWeaponModuleConfig(module);
}

// Difficulties count from 1; 0 when the weights leave nobody.
int DrawDifficulty(const std::vector<float>& weights) { return Tools::GetListIndexByWeight(weights) + 1; }

}  // namespace

void FragmentModule::Init() {
  _curWeaponName = ManagerLocalData::GetStringData(moduleKey);
  _difficulty = ManagerLocalData::GetIntData(difficultyKey);
  _waiting.clear();
  auto stored = ManagerLocalData::GetTableData<std::map<int, Row>>(rowsKey);
  if (!stored) return;
  for (auto& [place, row] : *stored) _waiting.push_back(std::move(row));
}

void FragmentModule::SetCurWeaponName(const std::string& name) {
  _curWeaponName = name;
  ManagerLocalData::SetStringData(moduleKey, name);
  LogHelper::Log("GameStrategyManager-------- 更换武器 当前使用的武器模块名称：" + name);
}

void FragmentModule::SetCurInsertFragmentData(int rowsWithoutFragment) {
  if (!_waiting.empty() || !Is(fragmentModule)) return;
  const MainGameWeaponModuleConfig* config = ConfigOf(_curWeaponName);
  if (!config || rowsWithoutFragment < config->FragmentInterval) return;
  if (Tools::GetNumFromRange(0.0, 1.0) >= config->FragmentInsertProbability) return;

  _difficulty = DrawDifficulty(config->FragmentDifficultyWeight);
  std::optional<FragmentDeadItem> fragment = _deck.Draw(_difficulty);
  if (!fragment) {
    LogHelper::LogError(fmt::format("未找到难度为{}的片段数据！！！", _difficulty));
    return;
  }
  _waiting = fragment->Rows();
  ManagerLocalData::SetIntData(difficultyKey, _difficulty);
  StoreWaiting();
}

void FragmentModule::ClearCurInsertFragmentData() {
  _waiting.clear();
  StoreWaiting();
}

void FragmentModule::StoreWaiting() const {
  std::map<int, Row> rows;
  for (size_t place = 0; place < _waiting.size(); ++place) rows[static_cast<int>(place)] = _waiting[place];
  ManagerLocalData::SetTableData(rowsKey, rows);
}

std::optional<Row> FragmentModule::GetInsertFragmentLine() {
  if (_waiting.empty()) return {};
  Row row = std::move(_waiting.back());
  _waiting.pop_back();
  StoreWaiting();
  LogHelper::LogFormat("GameStrategyManager-------- 获取到一行片段 难度为: {}", _difficulty);
  if (PlatformBridge::isDebug())
    for (Block& block : row) block.color = BlockColor::Blue;
  return row;
}

bool FragmentModule::IsCanFitBreakFragment() const {
  if (!Is(fragmentModule) || _waiting.empty()) return true;
  const MainGameWeaponModuleConfig* config = ConfigOf(_curWeaponName);
  return !config || config->IfFitBreakFragment == "yes";
}

bool FragmentModule::GetRescueFit1ProbabilityAdjust(int timesUsed, int rowsToTop, double& probability) const {
  const MainGameWeaponModuleConfig* config = Is(rescueModule) ? ConfigOf(_curWeaponName) : nullptr;
  if (!config || timesUsed >= config->RescueFit1TimesMax) return false;
  auto& distances = config->RescueFit1Distance;
  auto place = static_cast<size_t>(std::ranges::find(distances, rowsToTop) - distances.begin());
  auto& adjustments = config->RescueFit1ProbabilityAdjust;
  if (place == distances.size() || place >= adjustments.size() || adjustments[place] == 0) return false;
  probability += adjustments[place];
  return true;
}

}  // namespace game

/*
 * Keeps the name of the chosen weapon module and a queue of prepared rows, and applies remotely
 * configured rules to them. A part of the name tells which kind of help is on, and the whole name
 * finds the rules in the library. A draw fills the queue only when it is empty, and rows are then
 * taken from its back. Draws, takes and drops are written to local data, from which Init brings
 * name, difficulty and rows back.
 */
#include "strategy/FragmentModule.h"

#include <algorithm>
#include <map>

#include "app/Tools.h"
#include "host/PlatformBridge.h"
#include "host/topics/RemoteRecord.h"
#include "state/LogTag.h"
#include "state/ManagerLocalData.h"

namespace game {

namespace {

constexpr std::string_view fragmentModule = "weapon_fragment_insert", rescueModule = "nearly_die_rescue";
constexpr std::string_view moduleKey = "CurWeaponName", rowsKey = "CurInsertFragmentData",
                           difficultyKey = "CurInsertFragmentDiff";

struct ModuleRules {
  // So many rows below the top a helping row becomes so much likelier, a few times a round.
  std::vector<int> rescueDistances;
  // Goes with rescueDistances by position: with distances {2, 4} and chances {0.3, 0.1}, 4 rows to
  // the top adds 0.1.
  std::vector<float> rescueChances;
  int mostRescues = 0;
  float fragmentChance = 0;
  int rowsBetweenFragments = 0;
  std::vector<float> difficultyWeights;
  std::string mayBreakFragment;  // "yes": a helping row
  Fields(As(rescueDistances, "rescue_fit1_distance"), As(rescueChances, "rescue_fit1_probability_adjust"),
         As(mostRescues, "rescue_fit1_times_max"), As(fragmentChance, "fragment_insert_probability"),
         As(rowsBetweenFragments, "fragment_interval"), As(difficultyWeights, "fragment_difficulty_weight"),
         As(mayBreakFragment, "if_fit_break_fragment"))
};
struct WeaponModule {
  std::string name;
  std::optional<ModuleRules> rules;
  Fields(As(name, "weapon_name"), As(rules, "weapon_cfg"))
};
struct WeaponLibrary {
  std::vector<WeaponModule> modules;
  Fields(modules)
  static WeaponLibrary Read(const Topic& topic) {
    WeaponLibrary library;
    topic.Read("weapon_lib", library.modules);
    return library;
  }
};
RemoteRecord<WeaponLibrary> weaponLibrary{"topic-8w60in6cv"};

// The result points into the library's own list, so use it at once and don't keep it. A module
// listed without rules is logged and gives null, just like an unknown name.
const ModuleRules* ConfigOf(const std::string& module) {
  if (module.empty()) return nullptr;
  auto found = std::ranges::find(weaponLibrary->modules, module, &WeaponModule::name);
  if (found != weaponLibrary->modules.end() && found->rules) return &*found->rules;
  LogHelper::LogErrorFormat("MainGameWeaponModuleConfig not found for {}!", module);
  return nullptr;
}

constexpr LogTag note("GameStrategyManager-------- ");

// Difficulties count from 1; 0 when the weights leave nobody.
int DrawDifficulty(const std::vector<float>& weights) { return Tools::GetListIndexByWeight(weights) + 1; }

}  // namespace

void FragmentModule::Init() {
  _name = ManagerLocalData::GetStringData(moduleKey);
  _difficulty = ManagerLocalData::GetIntData(difficultyKey);
  // Emptied before the early return, so that a start without stored rows leaves none waiting.
  _waiting.clear();
  auto stored = ManagerLocalData::GetTableData<std::map<int, Row>>(rowsKey);
  if (!stored) return;
  // The map goes through its keys in rising order, so the rows come back as StoreWaiting numbered
  // them and the same one is last.
  for (auto& [place, row] : *stored) _waiting.push_back(std::move(row));
}

void FragmentModule::Choose(const std::string& name) {
  _name = name;
  ManagerLocalData::SetStringData(moduleKey, name);
  note("更换武器 当前使用的武器模块名称：{}", name);
}

void FragmentModule::DrawFragment(int rowsWithoutFragment) {
  if (!_waiting.empty()) return note("当前插入片段数据还未使用完毕");
  if (!Is(fragmentModule)) return;
  const ModuleRules* config = ConfigOf(_name);
  note("当前插入片段间隔为: {}", rowsWithoutFragment);
  if (!config || rowsWithoutFragment < config->rowsBetweenFragments) return;
  note("满足插入片段间隔");
  // The number is drawn only when a fragment is due. With a chance of 0.3, a draw of 0.29 goes on
  // and 0.3 stops.
  if (Tools::GetNumFromRange(0.0, 1.0) >= config->fragmentChance) return;
  note("命中插入片段");

  _difficulty = DrawDifficulty(config->difficultyWeights);
  std::optional<FragmentDeadItem> fragment = _deck.Draw(_difficulty);
  if (!fragment) {
    LogHelper::LogErrorFormat("未找到难度为{}的片段数据！！！", _difficulty);
    return;
  }
  _waiting = fragment->Rows();
  ManagerLocalData::SetIntData(difficultyKey, _difficulty);
  StoreWaiting();
}

void FragmentModule::DropFragment() {
  _waiting.clear();
  StoreWaiting();
}

void FragmentModule::StoreWaiting() const {
  std::map<int, Row> rows;
  for (size_t place = 0; place < _waiting.size(); ++place) rows[static_cast<int>(place)] = _waiting[place];
  ManagerLocalData::SetTableData(rowsKey, rows);
}

std::optional<Row> FragmentModule::TakeFragmentRow() {
  if (_waiting.empty()) return {};
  Row row = std::move(_waiting.back());
  _waiting.pop_back();
  // Stored as soon as the row is out, so that a restart doesn't hand it out twice.
  StoreWaiting();
  note("获取到一行片段 难度为: {}", _difficulty);
  if (PlatformBridge::isDebug())
    for (Block& block : row) block.color = BlockColor::Blue;
  return row;
}

bool FragmentModule::MayHelpBreakFragment() const {
  if (!Is(fragmentModule) || _waiting.empty()) return true;
  const ModuleRules* config = ConfigOf(_name);
  // Without rules nothing forbids it; with them only the exact text "yes" allows it.
  bool mayBreak = !config || config->mayBreakFragment == "yes";
  note("fit是否可以打断片段: {}", mayBreak ? "True" : "False");
  return mayBreak;
}

bool FragmentModule::RaiseHelpChance(int timesUsed, int rowsToTop, double& probability) const {
  const ModuleRules* config = Is(rescueModule) ? ConfigOf(_name) : nullptr;
  // With a limit of 3, the counts 0, 1 and 2 pass and 3 is refused. The caller keeps the count.
  if (!config || timesUsed >= config->mostRescues) return false;
  auto& distances = config->rescueDistances;
  auto place = static_cast<size_t>(std::ranges::find(distances, rowsToTop) - distances.begin());
  auto& adjustments = config->rescueChances;
  // The distance has to match exactly: 3 isn't found in {2, 4}. A place beyond the end of the
  // chances, or a change of 0, leaves the probability as it was.
  if (place == distances.size() || place >= adjustments.size() || adjustments[place] == 0) return false;
  note("当前fit概率: {}", probability);
  probability += adjustments[place];
  note("调整后的fit概率: {}", probability);
  return true;
}

}  // namespace game

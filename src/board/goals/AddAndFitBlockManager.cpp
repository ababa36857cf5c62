#include "board/goals/AddAndFitBlockManager.h"

#include <algorithm>

#include "base/Random.h"
#include "board/model/CurrentBoard.h"
#include "host/beans/FuuuScripts.h"
#include "host/topics/VantorConfig.h"
#include "state/LogHelper.h"

namespace game {

namespace {

constexpr int usualRows = 4;

// The first stage whose end is not passed yet; the old one when all are.
void FindStage(const std::vector<float>& ends, int progress, size_t& stage) {
  auto end = std::ranges::find_if(ends, [&](float end) { return static_cast<float>(progress) / 100 <= end; });
  if (end != ends.end()) stage = static_cast<size_t>(end - ends.begin());
}

}  // namespace

AddAndFitBlockManager::AddAndFitBlockManager(EGameType gameType) {
  VantorConfig& config = VantorConfig::Instance();
  _difficulty = config.GetAudienceBaseDifficultyListItem(gameType);
  _gold = *config.DcGoldenBlockStrategy();
  _scripts = config.FuuuStrategy()->fuuu_script_list;
  _specialBlocks = *config.DcSpecialBlockStrategy();
}

void AddAndFitBlockManager::InitDiffFragmentData(int fuuuIndex) {
  _script = DifficultyScript(std::to_string(fuuuIndex), _scripts);
}

void AddAndFitBlockManager::InitGoldenMaxStage() { _goldLeft = _gold.golden_block_max_by_stage; }

void AddAndFitBlockManager::ResetData() {
  _goldRows = _blocksAtLastGold = 0;
  _rowsSinceFragment = _rowsBetweenFragments = _longerWait = 0;
}

void AddAndFitBlockManager::SetCurProgress(int collected, int needed) {
  _progress = needed == 0 ? 0 : static_cast<float>(collected) / static_cast<float>(needed);
  int percent = needed == 0 ? 0 : collected * 100 / needed;
  FindStage(_difficulty.collection_progress_stage, percent, _stage);
  FindStage(_gold.collection_progress_stage, percent, _goldStage);
  _script.SetStrategyStageIndex(percent);
}

int AddAndFitBlockManager::GetMinLines() {
  auto& rows = _difficulty.min_lines_by_stage;
  return _stage < rows.size() ? rows[_stage] : usualRows;
}

std::vector<int> AddAndFitBlockManager::GetBlockWeightStage() {
  auto& stages = _difficulty.block_weight_by_stage;
  if (_stage >= stages.size()) return usualLengths;
  std::vector<int> weights;
  for (float weight : stages[_stage]) weights.push_back(Percent(weight));
  return _script.GetBlockWeightStage(std::move(weights));
}

int AddAndFitBlockManager::GetFitProbability(int fragmentLines) {
  auto& stages = _difficulty.fit1_probability_by_stage;
  if (_stage >= stages.size()) return 0;
  int probability = _script.GetFitProbability(Percent(stages[_stage]), CurrentBoard::FreeRows());
  return _script.IsCanFitOnFragment() || fragmentLines <= 0 ? probability : 0;
}

int AddAndFitBlockManager::GetMaxGemCount() { return _difficulty.max_gem_count; }
int AddAndFitBlockManager::GetGemGenerateProbability() {
  return Percent(_difficulty.gem_generate_1_probability);
}
std::vector<float> AddAndFitBlockManager::GetGemBlockWeightByStage() {
  auto& stages = _difficulty.gem_block_weight_by_stage;
  return _stage < stages.size() ? stages[_stage] : std::vector<float>();
}

float AddAndFitBlockManager::GetGoldenStage(int isGuide) {
  auto& stages = _gold.golden_block_probability_by_stage;
  bool isUsedUp = _goldStage < _goldLeft.size() && _goldLeft[_goldStage] <= 0;
  return isGuide == 1 || isUsedUp || _goldStage >= stages.size() ? 0 : stages[_goldStage];
}
void AddAndFitBlockManager::SetGoldMaxStage() {
  if (_goldStage < _goldLeft.size()) --_goldLeft[_goldStage];
}

bool AddAndFitBlockManager::IsNeedInsertGoldenBlock(int blockCount) const {
  if (!_specialBlocks) return false;
  const JourneyGoldenBlockStrategy& rules = _specialBlocks->GoldenBlockStrategy;
  if (_goldRows >= rules.MaxNum || rules.GenerateProb.empty()) return false;
  if (_blocksAtLastGold != 0 && blockCount - _blocksAtLastGold < rules.BlockInterval) return false;
  auto& part = rules.AvailableCollectionProgress;
  if (part.size() != 2 || _progress < part[0] || _progress > part[1]) return false;
  // The chances take turns.
  return engine::Random::Shared().Real() <
         rules.GenerateProb[static_cast<size_t>(_goldRows) % rules.GenerateProb.size()];
}

void AddAndFitBlockManager::AddFitGoldBlock(int blockCount) {
  ++_goldRows;
  _blocksAtLastGold = blockCount;
}

bool AddAndFitBlockManager::NeedInsertData() {
  ++_rowsSinceFragment;
  if (_rowsBetweenFragments == 0) _rowsBetweenFragments = _script.GetFragmentGap();
  return _rowsSinceFragment >= _rowsBetweenFragments && _script.NeedInsertData();
}

void AddAndFitBlockManager::SetMinReadyCount() {
  _rowsSinceFragment = 0;
  _rowsBetweenFragments = _script.GetFragmentGap() + _longerWait;
  LogHelper::LogFormat("AdjustFragmentCd 插入新片段 设置下个片段CD为{}", _rowsBetweenFragments);
}

std::optional<int> AddAndFitBlockManager::GetAdjustFragmentCd() const {
  if (!_specialBlocks) return {};
  const FragmentDifficultyAfterGoldenBlock& rules = _specialBlocks->DifficultyAfterGoldenBlock.Fragment;
  if (engine::Random::Shared().Real() < rules.AvailableProbability) return rules.FragmentCdAdj;
  LogHelper::Log("AdjustFragmentCd DifficultyAfterRevive 未命中");
  return {};
}

void AddAndFitBlockManager::AdjustFragmentCdLines(int rows) {
  _longerWait += rows;
  _rowsBetweenFragments += rows;
  LogHelper::LogFormat("AdjustFragmentCd 命中 cd增加{}", rows);
}

}  // namespace game

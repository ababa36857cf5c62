/*
 * Decides at the start of a round whether the strategy may make its rows, and then turns the
 * player's numbers and the state of the board into a weapon or a module. GameStart has to come
 * first: it sets the flag that the row methods check, and behind that flag stands the strategist
 * that Evaluate uses. ChooseWeapon and ChooseModule share Evaluate, which also leaves the script's
 * name and target for the reports. The first records each answer, the second hands it to the
 * fragment module.
 */
#include "strategy/MainGameStrategy.h"

#include "app/Tools.h"
#include "board/Announcements.h"
#include "board/model/CurrentBoard.h"
#include "board/rules/BoardSimulator.h"
#include "buses/Announce.h"
#include "host/PlatformBridge.h"
#include "host/topics/RemoteRecord.h"
#include "state/GameGlobals.h"
#include "state/LogTag.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/store/StoredValue.h"
#include "strategy/RoundScheduler.h"
#include "strategy/weapons/FitWeapons.h"

namespace game {

using namespace GameStrategyModule;

namespace {

constexpr LogTag note("GameStrategyManager-------- ");
constexpr std::string_view complexityKey = "ComplexityDataKey", stayedOnKey = "MainGameStrategySwitchKey";
constexpr std::string_view planTopic = "topic-8w727xysx", libraryTopic = "topic-8w60in6cv";

// The player's rounds in which the strategy makes the rows.
struct StrategyRounds {
  bool isOn = false;
  std::vector<int> rounds;  // the first and the last, -1 for no end
  int group = 0;            // of the players, for reports
  Fields(As(isOn, "switch"), As(rounds, "available_round"))

  // Once on, it stays on for this installation.
  static StrategyRounds Read(const Topic& topic) {
    auto plan = topic.Whole<StrategyRounds>("settings");
    plan.group = topic.CaseId();
    // The key's presence decides, whatever its value, and it outweighs the remote switch: a player
    // who once had the strategy keeps it when the switch goes off.
    if (ManagerLocalData::HaveData(stayedOnKey)) {
      plan.isOn = true;
    } else if (plan.isOn) {
      ManagerLocalData::SetInt(stayedOnKey, 1);
    }
    return plan;
  }
};
RemoteRecord<StrategyRounds> strategyRounds{planTopic};

// How hard the board is, from 0 to 115. The page for developers shows what that is made of.
int ReadComplexity() {
  // Each call announces its findings, and ReadPlayer passes through here, so read the player once
  // for each decision.
  BoardSimulator::Findings found = BoardSimulator::Explore(CurrentBoard::GetBoard());
  int score = BoardSimulator::BoardScore(found);
  Announce(BoardWeighed{found, score});
  Announce(BlocksWorthAPush{found.clearing, found.lowering});
  return score;
}

PlayerNumbers ReadPlayer() {
  PlayerNumbers player;
  player.score = PlayerProfile::CurScore();
  player.complexity = static_cast<float>(ReadComplexity());
  player.bestScore = static_cast<float>(PlayerProfile::BestScore());
  player.roundsWithBest = PlayerProfile::ContinuousBreakBestScoreRound();
  player.roundsWithoutBest = PlayerProfile::ContinuousUnBreakBestScoreRound();
  return player;
}

}  // namespace

void MainGameStrategy::GameStart(bool isContinue) {
  // Init comes last, so that nothing is built for a round that is out of range or switched off.
  _isCanUseStrategy = IsInAvailableRound() && IsOn() && Init();
  note("是否可以使用策略: {}", _isCanUseStrategy ? "True" : "False");
  if (isContinue) return;
  // Has to follow Init, which may just have read an earlier round's module and rows from storage.
  _fragments.Forget();
  ClearData();
}

bool MainGameStrategy::IsOn() { return strategyRounds->isOn; }
int MainGameStrategy::GroupOfPlayer() { return strategyRounds.IfRead() ? strategyRounds->group : 0; }

// [3,5] are the player's third to fifth rounds. [3,-1] means all rounds, the first two as well.
bool MainGameStrategy::IsInAvailableRound() const {
  const std::vector<int>& available = strategyRounds->rounds;
  if (available.size() != 2) return false;
  // The round being played is one more than the total: a total of 2 gives round 3, which [3,5]
  // takes in, and a total of 5 gives round 6, which it doesn't.
  int round = CountOn(PlayerProfile::TotalRound());
  return available[1] == -1 || (available[0] <= round && round <= available[1]);
}

// True when the strategy stands. It is built once, from what the host has then; as long as a text can't be
// read, rows come by chance and the next round tries again.
bool MainGameStrategy::Init() {
  if (_strategy) return true;
  // Texts that came are kept, so a new try asks only for the empty ones. They are known by key
  // alone, so a key must not stand for two topics. A std::map leaves its entries in place as it
  // grows, which keeps the returned references good while further texts are added.
  auto text = [this](std::string_view topic, std::string_view key) -> const std::string& {
    std::string& known = _texts[key];
    if (known.empty()) known = PlatformBridge::GetVantorConfigTopicX(topic, key);
    return known;
  };
  auto strategy = Strategist::Make();
  try {
    strategy->BuildVocabulary(std::make_unique<PlayerConditions>(*strategy))
        .BuildWeaponPicker(text(libraryTopic, "module_lib"))
        .BuildRoundPlan(text(libraryTopic, "script_lib"))
        .BuildScheduler(text(planTopic, "macro_strategy"), text(planTopic, "micro_strategy"),
                        std::make_unique<RoundScheduler>(*strategy));
  } catch (const engine::JsonError& error) {
    engine::Log::Error("The line strategy stays off this round: {}", error.what());
    return false;
  }
  // Taken over only when all parts are built, so a failed try leaves no half-made strategist
  // behind. The object itself doesn't move, and the references given to its parts stay good.
  _strategy = std::move(strategy);
  _fragments.Init();
  if (auto stored = ManagerLocalData::GetTableData<FixedSizeQueue<std::string>>(complexityKey))
    _complexity = *stored;
  note("初始化完毕");
  return true;
}

std::optional<std::string> MainGameStrategy::ChooseWeapon() {
  if (!_isCanUseStrategy) {
    _scriptName.clear();
    return {};
  }
  PlayerNumbers player = ReadPlayer();
  std::string weapon = Evaluate(player);
  // Recorded before the default weapon is sorted out, so those rows are in the list too.
  RecordComplexity(player, weapon);
  if (weapon == DefaultWeaponName) return {};
  return weapon;
}

std::string MainGameStrategy::Evaluate(const PlayerNumbers& player) {
  Strategy strategy = _strategy->GetStrategy(PlayerProfile::TotalRound(), player);
  _scriptName = strategy.scriptName;
  _ts = strategy.ts;
  note("当前使用的武器名称：{}", strategy.weaponName);
  return strategy.weaponName;
}

void MainGameStrategy::RecordComplexity(const PlayerNumbers& player, std::string_view weaponName) {
  // Complexity, stack height and weapon number, joined by dashes: an entry for height 7 and weapon
  // 3 ends in "-7-3".
  std::string entry = fmt::format("{}-{}-{}", player.complexity, CurrentBoard::StackHeight(),
                                  static_cast<int>(GetEWeaponName(weaponName)));
  _complexity.Add(entry);
  StoreComplexity();
  note("记录复杂度数据：{}", entry);
}

void MainGameStrategy::StoreComplexity() { ManagerLocalData::SetTableData(complexityKey, _complexity); }

// Runs for a new round and for a change of module. The emptied list is stored as well, or Init
// would read the old entries after a restart.
void MainGameStrategy::ClearData() {
  GameGlobals::Round.fits.rescues = 0;
  _fragments.DropFragment();
  _complexity.Clear();
  StoreComplexity();
  note("清除数据");
}

double MainGameStrategy::GetFuuuReachPercentage() const {
  // A target of 0 would be divided by. Otherwise the result is a share, not a percentage: 1500
  // points of 2000 give 0.75, and it passes 1 beyond the target.
  if (_scriptName.empty() || _ts == 0) return -1;
  return static_cast<double>(PlayerProfile::CurScore()) / static_cast<double>(_ts);
}

void MainGameStrategy::SendFuuuPercentageToVT() const {
  if (!_scriptName.empty())
    Reports::Get().RuleEvent("fuuu_percentage", Tools::ToString(GetFuuuReachPercentage()));
}

void MainGameStrategy::ChooseModule() {
  if (!_isCanUseStrategy) {
    _scriptName.clear();
    return;
  }
  std::string module = Evaluate(ReadPlayer());
  // The same module keeps its waiting rows. A new one drops them before DrawFragment, which draws
  // nothing while any are left.
  if (module != _fragments.Name()) {
    _fragments.Choose(module);
    ClearData();
  }
  _fragments.DrawFragment(GameGlobals::Round.fits.sinceFragment);
}

std::optional<Row> MainGameStrategy::TakeFragmentRow() {
  if (!_isCanUseStrategy) return {};
  std::optional<Row> row = _fragments.TakeFragmentRow();
  int& interval = GameGlobals::Round.fits.sinceFragment;
  // Counts the rows since the last fragment row, for DrawFragment to compare with the module's
  // interval: after 4 without one, another makes 5 and a fragment row makes 0.
  interval = row ? 0 : interval + 1;
  return row;
}

bool MainGameStrategy::MayHelpBreakFragment() {
  return !_isCanUseStrategy || _fragments.MayHelpBreakFragment();
}

bool MainGameStrategy::RaiseHelpChance(int timesUsed, int rowsToTop, double& probability) {
  return _isCanUseStrategy && _fragments.RaiseHelpChance(timesUsed, rowsToTop, probability);
}

}  // namespace game

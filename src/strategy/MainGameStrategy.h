#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/FixedSizeQueue.h"
#include "app/Singleton.h"
#include "board/neighbours/LineStrategy.h"
#include "strategy/FragmentModule.h"
#include "strategy/PlayerConditions.h"
#include "strategy/WeaponExperiment.h"
#include "strategy/engine/Strategist.h"

namespace game {

// Shapes the rounds of the main game. When a round starts it decides, from the remote configuration, whether
// the strategy makes this round's rows; then it names a weapon for each row that is due. Its first instance
// makes itself known to the board.
class MainGameStrategy : public Singleton<MainGameStrategy>, public LineStrategy {
 public:
  MainGameStrategy() { Register(this); }
  ~MainGameStrategy() override { Register(nullptr); }

  void GameStart(bool isContinue) override;
  bool IsOn() override;
  static int GroupOfPlayer();  // in the experiment with it; 0 until the strategy has been asked for
  bool IsOnThisRound() override { return _isCanUseStrategy; }
  std::optional<std::string> ChooseWeapon() override;

  // For reports.
  std::string GetScriptName() const { return _scriptName.empty() ? "no_script" : _scriptName; }
  double GetFuuuReachPercentage() const;  // how much of the target score is reached; -1 without a target
  void SendFuuuPercentageToVT() const;
  // For each row that the strategy was asked for: how hard the board was, its height and the weapon's number.
  const std::vector<std::string>& GetComplexityQueue() const { return _complexity.GetList(); }

  // The weapon module of the moment, which may put fragments under the board or help near the top. No round
  // asks for one yet.
  void ChooseModule();
  std::optional<Row> TakeFragmentRow() override;
  bool MayHelpBreakFragment() override;
  bool RaiseHelpChance(int timesUsed, int rowsToTop, double& probability) override;

  // The weapon experiment.
  void NewGame() override { _experiment.NewGame(); }
  void GameOver() override { _experiment.GameOver(); }
  bool MayTryWeapon() override { return _experiment.MayTryWeapon(); }
  void RowCameByChance() override { _experiment.RowCameByChance(); }
  Row MakeRow(const Row& bottomRow, std::string_view weaponName) override {
    return _experiment.MakeRow(bottomRow, weaponName);
  }
  void RowRose() override { _experiment.RowRose(); }
  void RowsCleared(const std::vector<int>& rows) override { _experiment.RowsCleared(rows); }

 private:
  std::unique_ptr<GameStrategyModule::Strategist> _strategy;  // none until a round needs it
  // In its own language, by key. The phone is asked again as long as it has nothing.
  std::map<std::string_view, std::string> _texts;
  FragmentModule _fragments;
  WeaponExperiment _experiment;
  bool _isCanUseStrategy = false;
  std::string _scriptName;
  float _ts = 0;
  FixedSizeQueue<std::string> _complexity{100};

  bool IsInAvailableRound() const;
  bool Init();
  std::string Evaluate(const PlayerNumbers& player);
  void RecordComplexity(const PlayerNumbers& player, std::string_view weaponName);
  void StoreComplexity();
  void ClearData();
};

}  // namespace game

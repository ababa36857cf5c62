#pragma once
#include <memory>
#include <string>
#include <vector>

#include "strategy/PlayerConditions.h"
#include "strategy/engine/Scheduler.h"
#include "strategy/engine/StageTools.h"

namespace game {

// Gives each round its script and its target score. A macro rule, chosen by the player's best score, says
// what rounds are like for this kind of player: a base target, a cycle of scripts, and how much to ease the
// target from round to round until there is a new best. A micro rule answers a streak of rounds with or
// without a new best by easing the target a bit more, or less.
class RoundScheduler : public GameStrategyModule::Scheduler {
 public:
  using Scheduler::Scheduler;
  void Init() override;
  // The macro rules and the micro rules, each as a JSON list.
  void ParseConfig(std::string_view config, std::string_view specialConfig) override;
  // Stays the same for the whole round, however many rows ask.
  const GameStrategyModule::RoundPlanSetting& GetRoundPlanSetting(
      int roundId, const GameStrategyModule::BaseConditionData& data) override;

 private:
  struct MacroRule {
    std::shared_ptr<GameStrategyModule::Condition> condition;
    GameStrategyModule::SpecialValue ts;
    std::vector<float> fuuuTargetSeq;
    std::vector<std::string> scriptCycle;
    std::vector<float> userTsGrowth;
    int text = 0;  // in the log's memory
  };
  struct MicroRule {
    std::shared_ptr<GameStrategyModule::Condition> condition;
    std::string strategyName;
    std::vector<float> fuuuTargetAdjSeq;
    int text = 0;
  };
  // A number that is known by heart and stored with every change.
  template <class T>
  class Stored {
   public:
    Stored(const char* key, T first) : _key(key), _now(first) {}
    void Load(GameStrategyModule::StrategyStore& store) { _now = store.GetData(_key, _now); }
    void Set(GameStrategyModule::StrategyStore& store, T value) {
      _now = std::move(value);
      store.SaveData(_key, _now);
    }
    const T& Get() const { return _now; }

   private:
    const char* _key;
    T _now;
  };

  std::vector<MacroRule> _macroRules;
  std::vector<MicroRule> _microRules;
  Stored<int> _roundId{"TavrinSlidingSchedulerHelper.SchedulerRuleRoundID", -1};
  Stored<int> _macroIndex{"TavrinSlidingSchedulerHelper.SchedulerRuleIndexKey", -1};
  Stored<int> _fuuuIndex{"TavrinSlidingSchedulerHelper.FuuuTargetSeqIndexKey", 0};
  Stored<int> _scriptIndex{"TavrinSlidingSchedulerHelper.ScriptNameCycleIndexKey", 0};
  Stored<int> _microIndex{"TavrinSlidingSchedulerHelper.MicroStrategyIndexKey", 0};
  Stored<std::string> _microName{"TavrinSlidingSchedulerHelper.MicroStrategyNameKey", ""};
  Stored<GameStrategyModule::RoundPlanSetting> _setting{"TavrinSlidingSchedulerHelper.RoundPlanSettingKey",
                                                        {}};

  template <class T>
  std::vector<T> ReadList(std::vector<T> (*read)(const engine::Json&), const engine::Json& list,
                          const char* name);
  MacroRule ReadMacroRule(const engine::Json& json);
  MicroRule ReadMicroRule(const engine::Json& json);
  const MacroRule& SelectMacroRule(const PlayerNumbers& player);
  const MicroRule* SelectMicroRule(const PlayerNumbers& player);
  float TargetScore(const MacroRule& macro, const MicroRule* micro, const PlayerNumbers& player);
  float NextFuuuTarget(const MacroRule& macro, const PlayerNumbers& player);
  float MicroAdjustment(const MicroRule* micro);
  std::string NextScript(const MacroRule& macro);
  GameStrategyModule::StrategyStore& Store();
  void Log(const std::string& line);
  void LogError(const std::string& line);
};

}  // namespace game

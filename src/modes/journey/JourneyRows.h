#pragma once
#include "host/topics/RemoteRecord.h"
#include "modes/level/GoalRows.h"
#include "modes/level/LevelGoal.h"

namespace game {

// How the rows of the journey's levels are made, before the script changes them.
struct JourneyTuning {
  struct Rows {
    float helpChance = 0;
    float doubleHelpChance = 0;  // changes nothing
    float sideGapChance = 0;
    std::vector<float> lengths;  // how likely blocks of 1 to 4 cells are
    Fields(As(helpChance, "lv_fit1_prob"), As(doubleHelpChance, "lv_fit2_prob"),
           As(sideGapChance, "lv_margin_prob"), As(lengths, "lv_block_wt"))
  };
  // The blocks that carry a goal.
  struct Items {
    std::vector<float> lengths;
    int most = 0;  // on the board
    float chance = 0;
    int scriptGap = 0;  // changes nothing
    Fields(As(lengths, "length_wt"), As(most, "exist_max"), As(chance, "generate_prob"),
           As(scriptGap, "fuuu_control_gap"))
  };
  struct ItemsByType {
    Items gem, ice, score, line, stone;
    Fields(gem, ice, score, line, stone)
  };
  float moreToDo = 0;  // of what a level asks for
  Rows rows;
  ItemsByType items;
  int version = 0;  // of the files with levels
  int group = 0;    // of the experiment with all this
  Fields(As(moreToDo, "target_count_adjust"), As(rows, "base_difficulty_config"), As(items, "target_config"),
         version, group)

  const Items& ItemsOf(LevelType type) const;
  static JourneyTuning Read(const Topic& topic);
};
inline RemoteRecord<JourneyTuning> journeyTuning{"topic-8qfubt6j0"};

// The rows of a level of the journey: the goal says how its blocks come, and the script does the rest.
class JourneyRows : public GoalRows {
 public:
  explicit JourneyRows(JourneyTuning::Items items);

  int LowestStack() const override { return _script.LowestStack(); }
  std::vector<int> LengthWeights() override;
  float SideGapRate() override { return _rows.sideGapChance; }
  int MostItems() const override { return _items.most; }
  int ItemChance() const override { return Percent(_items.chance); }
  std::vector<float> ItemLengthWeights() override { return _items.lengths; }
  float GoldChance() override { return _script.GoldChance(); }
  void GoldMade() override { _script.GoldMade(); }

  static int ScriptGroup();  // of the experiments with the journey's scripts and gold; 0: not in use yet
  static int GoldGroup();

 protected:
  std::optional<int> UsualHelpChance() const override { return Percent(_rows.helpChance); }

 private:
  JourneyTuning::Items _items;
  JourneyTuning::Rows _rows;
};

}  // namespace game

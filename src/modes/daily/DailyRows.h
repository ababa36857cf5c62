#pragma once
#include "host/topics/RemoteRecord.h"
#include "modes/level/GoalRows.h"

namespace game {

// How the rows of the daily level are made for players of some grades. Each stage is a part of the way to the
// goal; it ends at such a share of it.
struct DailyTuning {
  std::vector<int> grades;
  float moreToDo = 0;  // of what the level asks for
  int mostItems = 0;
  float itemChance = 0;
  std::vector<std::vector<float>> itemLengths;  // by stage
  std::vector<float> stages;
  std::vector<int> lowestStack;
  std::vector<std::vector<float>> lengths;
  std::vector<float> helpChance;
  Fields(As(grades, "audience_grade_range"), As(moreToDo, "target_count_adjust"),
         As(mostItems, "max_gem_count"), As(itemChance, "gem_generate_1_probability"),
         As(itemLengths, "gem_block_weight_by_stage"), As(stages, "collection_progress_stage"),
         As(lowestStack, "min_lines_by_stage"), As(lengths, "block_weight_by_stage"),
         As(helpChance, "fit1_probability_by_stage"))

  // For this player. A tester may choose one, counted from 1.
  static DailyTuning Of(int testersChoice = 0);
};

// The rows of the daily level.
class DailyRows : public GoalRows {
 public:
  explicit DailyRows(DailyTuning tuning);

  void Begin(int script) override;
  void Progressed(int done, int all) override;
  int LowestStack() const override;
  std::vector<int> LengthWeights() override;
  int MostItems() const override { return _tuning.mostItems; }
  int ItemChance() const override { return Percent(_tuning.itemChance); }
  std::vector<float> ItemLengthWeights() override;
  float GoldChance() override;
  void GoldMade() override;

 protected:
  std::optional<int> UsualHelpChance() const override;

 private:
  DailyTuning _tuning;
  size_t _stage = 0, _goldStage = 0;
  std::vector<int> _goldLeft;  // by stage
};

}  // namespace game

#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "board/content/EventLevels.h"
#include "modes/level/PlayedLevel.h"

namespace game {

// How an attempt ends.
enum class LevelEnd { Win, Fail, Replay, Quit, Skip };
std::string_view NameOf(LevelEnd end);  // of the report that tells about it

// An attempt at a level of the journey, or at a board with few moves between two of them.
class PlayedJourneyLevel final : public PlayedLevel {
 public:
  // What the level's record asks for, adjusted by the configuration; none when the record is damaged.
  static std::optional<LevelGoal> GoalOf(const JourneyMapDataItem& level);
  std::string TypeName() const;  // of its goal, for reports

  void Begin(LevelGoal goal, bool isNewLevel, bool isReplay);
  void End(LevelEnd end);  // tells about it

  bool DrawGold() override;
  void GoldRowMade() override;
  bool IsFirstSteps() override;

 protected:
  std::unique_ptr<GoalRows> MakeRows() override;
  int ChooseScript() override;
  void FragmentEnded(const FragmentDeadItem& fragment, bool isLost) override;

 private:
  engine::Json Figures(LevelEnd end) const;
  bool _isNewLevel = false, _isReplay = false;
  int _hardness = 0;
};

}  // namespace game

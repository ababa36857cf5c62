#include "screen/guide/scripts/TutorialScriptFactory.h"

#include <memory>

#include "app/Lasting.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/GuidePlan.h"
#include "screen/guide/scripts/AdventureTutorial.h"
#include "screen/guide/scripts/DefaultTutorial.h"
#include "screen/guide/scripts/EventsTutorial.h"
#include "screen/guide/scripts/MixTutorial.h"

namespace game {

namespace {

std::unique_ptr<TutorialScript> ChosenScript() {
  if (guidePlan->version == "mix") return std::make_unique<MixTutorial>(guidePlan->scenes);
  if (guidePlan->version == "adventure") return std::make_unique<AdventureTutorial>();
  if (guidePlan->version == "events") return std::make_unique<EventsTutorial>();
  return std::make_unique<DefaultTutorial>();
}

// The script in the board's words.
class BoardTutorial : public Tutorial {
 public:
  std::span<const Row> PresetRows() override {
    Script().BeginTutorial();
    return Script().GuideRows();
  }
  int TargetRowsForStep(int step) override { return Script().MinStackHeight(step); }
  std::span<const int> SlideOfStep(int step) override {
    const Lesson* lesson = Script().GetStepData(step);
    return lesson ? std::span<const int>(lesson->slide) : std::span<const int>();
  }
  bool IsLastStep(int step) override { return Script().IsGuideFinished(step); }
  bool IsPauseStep(int step) override { return Script().IsPauseStep(step); }
  bool NeedsIdleDelay() override { return Script().NeedsIdleDelay(); }
  void BeginAnew() override { Script().BeginAnew(); }
  int StepOffset() override {
    auto* adventure = dynamic_cast<AdventureTutorial*>(&Script());
    return adventure ? adventure->PausePhase() : 0;
  }

 private:
  static TutorialScript& Script() { return TutorialScriptFactory::GetScript(); }
};

}  // namespace

TutorialScript& TutorialScriptFactory::GetScript() {
  auto& script = Lasting<std::unique_ptr<TutorialScript>>();
  if (!script) script = ChosenScript();
  return *script;
}

void TutorialScriptFactory::Open() {
  static BoardTutorial tutorial;
  Tutorial::Register(&tutorial);
}

}  // namespace game

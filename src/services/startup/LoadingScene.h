#pragma once
#include <array>
#include <string_view>

#include "base/Fields.h"
#include "scene/Object.h"
#include "state/neighbours/Collections.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/RoundRules.h"

namespace game {

// The first thing the player sees: the tide comes in while the game gets ready, and goes out over the first
// screen. What can't be loaded is named in the log, and the player may try again; nothing is lost by it.
class LoadingScene : public engine::Component {
 public:
  engine::Ref<engine::Object> bar;   // its size in the template is the full one
  engine::Ref<engine::Object> tide;  // rises as the bar fills
  Fields(bar, tide)

  static int ColdStarts();  // how often the game was opened, this time included

  void Created() override;
  void Started() override { Run(Open()); }
  void EachFrame(double seconds) override;

 private:
  struct Load {
    std::string_view name;
    engine::Task<> (*run)();
    int routine = 0;
    bool isDone = false, hasFailed = false;
  };

  void ResizeCanvas();
  engine::Task<> Open();
  engine::Task<> LoadResource();
  void Begin(Load& load);
  engine::Task<> Do(Load& load);
  void SetSelectedLocale();
  float LoadedShare() const;
  void OfferRetry();
  void Retry();
  void StartServices();
  engine::Task<> LoadGame();
  engine::Task<> EnterGame();

  std::array<Load, 4> _loads{{{"InitBlocksData", [] { return RoundRules::Get().Load(); }},
                              {"InitCollectionsData", [] { return Collections::Get().Load(); }},
                              {"InitLevelSystemData", [] { return DailyChallenge::Get().Load(); }},
                              {"InitJourneyData", [] { return Journey::Get().Load(); }}}};
  bool _hasLanguage = false;
  engine::Ref<engine::Object> _failure;  // what the player sees when something could not be loaded
  double _triedAt = 0;
  float _shown = 0;  // the share that the player sees
  float _barLength = 0, _tideLow = 0;
};

}  // namespace game

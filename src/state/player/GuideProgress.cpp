#include "state/player/GuideProgress.h"

#include <string>

#include "app/Lasting.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Reports.h"
#include "state/neighbours/RoundRules.h"
#include "state/records/GuideData.h"
#include "state/store/LifeTotal.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr Stored<int> isFirstGameOver{"FIRST_GAME_FLAG"};
constexpr LifeTotal slidesAfter{"AFTER_GUIDE_SLIDE_NUMBER"};
constexpr int splitTip = 5;  // the number under which the remote rules know it

struct Guide {
  StoredTable<GuideData> guide{"GUIDE"};
  StoredValue<int> haveEliminated{"HaveEliminateBlock"};
  StoredValue<int> iceTip{"ICE_TIP_GUIDE", 0, Belongs::ToMainGame};
  StoredValue<int> stoneTip{"STONE_TIP_GUIDE", 0, Belongs::ToMainGame};
  StoredValue<int> splitTip{"SPLIT_TIP_GUIDE", 0, Belongs::ToMainGame};
  int rowIndex = 0;
  int firstEliminateSlide = 0;
};
Guide& My() { return Lasting<Guide>(); }

}  // namespace

bool GuideProgress::IsFirstGame() { return isFirstGameOver.Get() == 0; }
void GuideProgress::EndFirstGame() { isFirstGameOver.Set(1); }

bool GuideProgress::IsInGuide() { return !My().guide->end; }
int GuideProgress::GuideStep() { return My().guide->step; }

void GuideProgress::AdvanceGuideStep() {
  ++My().guide->step;
  std::string version = RoundRules::Get().TutorialVersion();
  int reported = GuideStep() + (version == "adventure" ? RoundRules::Get().GuideStepOffset() : 0);
  Reports::Get().Event("Guide_Step", engine::Json::Object({{"StepId", reported}, {"GuideVersion", version}}));
  My().guide.Store();
}

void GuideProgress::FinishGuideStep() {
  if (!RoundRules::Get().IsLastGuideStep(GuideStep())) return;
  My().guide->end = true;
  Reports::Get().TopicEvent("topic-8gaavye75", "tutorial_normalblock_end");
  RoundRules::Get().RecordFromHere();
  Ads::Get().GuideIsOver();
  My().guide.Store();
  if (IsFirstGame()) {
    Reports::Get().Event("GuideEnd",
                         engine::Json::Object({{"GuideVersion", RoundRules::Get().TutorialVersion()}}));
  }
}

void GuideProgress::SkipGuide() {
  My().guide->end = true;
  My().guide.StoreAlways();
}

void GuideProgress::BeginGuideAnew() {
  My().guide->step = 0;
  My().rowIndex = 0;
}

int GuideProgress::GuideRowIndex() { return My().rowIndex; }
void GuideProgress::AdvanceGuideRowIndex() { ++My().rowIndex; }

int GuideProgress::SlidesAfterGuide() { return slidesAfter.Get(); }
void GuideProgress::AddSlideAfterGuide() {
  if (!IsInGuide()) slidesAfter.Add();
}
bool GuideProgress::HasEverCleared() { return My().haveEliminated == 1; }
void GuideProgress::NoteFirstClear() {
  if (HasEverCleared()) return;
  My().haveEliminated.Set(1);
  My().firstEliminateSlide = SlidesAfterGuide();
}
int GuideProgress::SlidesToFirstClear() { return My().firstEliminateSlide; }

bool GuideProgress::ShouldShowIceTip() { return My().iceTip != 1; }
bool GuideProgress::ShouldShowStoneTip() { return My().stoneTip != 1; }
bool GuideProgress::ShouldShowSplitTip() {
  return My().splitTip != 1 && RoundRules::Get().ShouldShowGuide(splitTip);
}
void GuideProgress::MarkIceTipShown() { My().iceTip.Set(1); }
void GuideProgress::MarkStoneTipShown() { My().stoneTip.Set(1); }
void GuideProgress::MarkSplitTipShown() { My().splitTip.Set(1); }

void GuideProgress::LoadTips() {
  My().iceTip.Load();
  My().stoneTip.Load();
  My().splitTip.Load();
}
void GuideProgress::LoadGuide() {
  My().guide.Load();
  My().haveEliminated.Load();
}

}  // namespace game

#include "screen/guide/GuideEffects.h"

#include "board/model/CurrentBoard.h"
#include "board/round/GuidePlan.h"
#include "board/round/OneVoice.h"
#include "board/rows/DemonstrationRows.h"
#include "motion/Animator.h"
#include "scene/Template.h"
#include "screen/effects/DeadWarning.h"
#include "screen/effects/EffectStage.h"
#include "screen/guide/AdventureGuideEff.h"
#include "screen/guide/GuideEff.h"
#include "screen/guide/scripts/AdventureTutorial.h"
#include "screen/guide/scripts/TutorialScriptFactory.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Animator;
using engine::Object;

namespace {

void ReportBegin() {
  if (PlayerProfile::GuideStep() != 0 || !PlayerProfile::IsFirstGame()) return;
  std::string version = guidePlan->version;
  Reports::Get().Event("GuideStart", engine::Json::Object({{"GuideVersion", version}}));
}

const Lesson* CurrentLesson() {
  return TutorialScriptFactory::GetScript().GetStepData(PlayerProfile::GuideStep());
}

}  // namespace

GuideEff* GuideEffects::ShowPointer(std::span<const int> slide, bool lightsReadyRow) {
  if (!_pointer && Stage().effGroup)
    _pointer = Object::Make(engine::Templates::Find("GuideEff"), Stage().effGroup.Get());
  GuideEff* guide = _pointer ? _pointer->Get<GuideEff>() : nullptr;
  if (!guide) return nullptr;
  _pointer->Hide();  // it may still be leaving
  _pointer->Show();
  guide->ShowSlide(slide, lightsReadyRow);
  return guide;
}

void GuideEffects::ShowGuideStep() {
  ReportBegin();
  const Lesson* lesson = CurrentLesson();
  if (!lesson || lesson->slide.size() != 2) return;
  GuideEff* guide = ShowPointer(lesson->slide, lesson->showsReadyRow);
  if (!guide) return;
  guide->UpdateText(lesson->text);
  guide->goals->Show(lesson->showsGoals);
}

void GuideEffects::ShowMovieStep() {
  if (!DemonstrationRows::Slide()) return;
  OneVoice::Interrupt();
  if (GuideEff* guide = ShowPointer(PlayerProfile::GuidePresetBlocks(), false)) guide->UpdateText("110019");
}

void GuideEffects::ShowTargetAgain() {
  SlidePointer* pointer = Stage().effGroup ? Stage().effGroup->GetBelow<SlidePointer>() : nullptr;
  if (pointer) pointer->SwellTarget();
}

void GuideEffects::HideGuideStep() {
  Animator* animator = _pointer && _pointer->IsShown() ? _pointer->Get<Animator>() : nullptr;
  if (animator) animator->Play("leave", [pointer = _pointer] { pointer->Hide(); });
}

void GuideEffects::RemoveGuideStep() {
  if (_pointer) _pointer->Destroy();
}

// --- what Kip explains ---

AdventureGuideEff* GuideEffects::MakeBubble() {
  if (!Stage().effGroup) return nullptr;
  Object* bubble = Object::Make(engine::Templates::Find("AdventureGuideEff"), Stage().effGroup.Get());
  return bubble ? bubble->Get<AdventureGuideEff>() : nullptr;
}

void GuideEffects::ShowAdventureStep() {
  ReportBegin();
  const Lesson* lesson = CurrentLesson();
  AdventureGuideEff* bubble = lesson ? MakeBubble() : nullptr;
  if (!bubble) return;
  bubble->SetTextType(lesson->slide.size() == 2 ? GuideText::Type::Bottom : GuideText::Type::Center);
  bubble->Light(lesson->slide, lesson->showsReadyRow, GuideVeil::stackHeight, nullptr);
  bubble->guideText->SetText(lesson->text);
}

void GuideEffects::ShowAdventurePause(engine::Answer read) {
  auto* script = dynamic_cast<AdventureTutorial*>(&TutorialScriptFactory::GetScript());
  AdventureGuideEff* bubble = script ? MakeBubble() : nullptr;
  if (script && !bubble) script->EndPause();
  if (!bubble) return;
  const AdventureTutorial::Pause& pause = script->CurrentPause();
  bubble->AwaitTap(std::move(read));
  bubble->SetTextType(pause.textType);
  bubble->Light({}, pause.showsReadyRow, pause.litRows, Stage().topUI.Get());
  bubble->guideText->SetText(pause.text);
  if (pause.litRows != CurrentBoard::Rows()) return;
  bubble->guideText->PlayPhotoIdleAnim("worried");
  Stage().Get<DeadWarning>().Show();
}

}  // namespace game

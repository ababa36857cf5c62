#include "screen/effects/DeadWarning.h"

#include "board/model/CurrentBoard.h"
#include "board/modes/GameMode.h"
#include "board/rows/RowGeneration.h"
#include "canvas/Canvas.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/effects/EffectStage.h"
#include "services/audio/ManagerAudio.h"
#include "state/GameGlobals.h"
#include "state/neighbours/Journey.h"

namespace game {

using namespace engine;

namespace {

constexpr std::string_view pulse = "deadWarning";
constexpr Vec2 margin{74, 74};  // the frame lies 37 outside on every side
constexpr float fadeSeconds = 1, pulseSeconds = 1, faint = 0.5f;

}  // namespace

void DeadWarning::Show() {
  if (RowGeneration::HasScriptedRows() || !GameMode::Current().HelpsPlayer()) return;
  if (!IsShowing()) ManagerAudio::PlaySound("tide_line");
  Vec2 well{static_cast<float>(Board::columns * GameGlobals::CellWidth),
            static_cast<float>(CurrentBoard::Rows() * GameGlobals::CellHeight)};
  ShowFrame(_near, Stage().effGroup.Get(), well + margin);
}

void DeadWarning::EachFrame(double) {
  if (!IsShowing()) return;
  if (!_tide && Stage().blockGroupBg) _tide = Stage().blockGroupBg->Child("danger");
  if (!_tide) return;
  _tide->Show();
  _tide->alpha = _near->alpha;
}

void DeadWarning::Hide() {
  HideFrame(_near);
  if (_tide) _tide->Hide();
}

void DeadWarning::ShowRoundScreen() {
  Object* canvas = Object::Find("Canvas");
  if (RowGeneration::HasScriptedRows() || !canvas) return;
  ShowFrame(_full, canvas, canvas->Size());
}

void DeadWarning::ShowFrame(Ref<Object>& frame, Object* parent, Vec2 size) {
  if (!parent || (frame && frame->IsShown())) return;
  if (!frame) frame = Object::Make(Templates::Find("Prefabs_Scene3/DeadWarning"), parent);
  if (!frame) return;
  frame->SetSize(size);
  frame->Show();
  frame->alpha = 0;
  Start(Tween::Fade(*frame, 1, fadeSeconds).Named(pulse).Then([frame] {
    if (frame)
      Start(Tween::Fade(*frame, faint, pulseSeconds)
                .Named(pulse)
                .With(Ease::InOutSine)
                .ThereAndBack()
                .Endless()
                .Unscaled());
  }));
}

// The two share one pulse: when one of them goes, the other stands still.
void DeadWarning::HideFrame(Ref<Object>& frame) {
  if (!frame || !frame->IsShown()) return;
  frame->Hide();
  Tweens::Stop(pulse);
}

}  // namespace game

#include "screen/decor/Mascot.h"

#include <fmt/format.h>

#include "board/model/CurrentBoard.h"
#include "motion/Tween.h"
#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

namespace game {

using namespace engine;

namespace {

// In the order of MascotFeeling.
constexpr std::string_view reactions[] = {"kun", "worried", "wave", "xinfen1", "newbest", "jusang"};
std::string_view AnimationOf(MascotFeeling feeling) { return reactions[static_cast<size_t>(feeling)]; }

constexpr int rareIdle = 10;   // the tenth time he does something else, once
constexpr int usualIdles = 3;  // breaths, until he looks around again
constexpr float laughDelay = 0.2f, laughVolume = 0.4f;

}  // namespace

void Mascot::Started() {
  Skeleton* figure = Owner().Get<Skeleton>();
  if (!figure) return;
  figure->onComplete = [this](const std::string& animation) {
    if (animation == AnimationOf(MascotFeeling::Excited)) _isExcited = false;
    ShowIdle();
  };
  ShowIdle();
}

void Mascot::ShowIdle() {
  if (CurrentBoard::IsAtTop()) return Play(AnimationOf(MascotFeeling::Worried));
  int kind = ++_idles == rareIdle ? 4 : _dice.Int(0, usualIdles) == 0 ? 3 : 2;
  Play(fmt::format("daiji{}", kind));
}

void Mascot::Play(std::string_view animation) {
  Skeleton* figure = Owner().Get<Skeleton>();
  if (figure && !_isExcited) figure->Play(animation, false);
}

void Mascot::React(MascotFeeling feeling) {
  Play(AnimationOf(feeling));
  if (feeling != MascotFeeling::Excited) return;
  _isExcited = true;
  Start(Tween::Row(&Owner()).Wait(laughDelay).Call([] { ManagerAudio::PlaySound("laugh", laughVolume); }));
}

}  // namespace game

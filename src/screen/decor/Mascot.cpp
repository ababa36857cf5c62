#include "screen/decor/Mascot.h"

#include <fmt/format.h>

#include "board/model/CurrentBoard.h"
#include "motion/Tween.h"
#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

namespace game {

using namespace engine;

namespace {

constexpr std::string_view excited = "xinfen1";
constexpr int rareIdle = 10;   // the tenth time he does something else, once
constexpr int usualIdles = 3;  // breaths, until he looks around again
constexpr float laughDelay = 0.2f, laughVolume = 0.4f;

}  // namespace

void Mascot::StartShow() {
  Skeleton* figure = Owner().Get<Skeleton>();
  if (!figure) return;
  figure->onComplete = [this](const std::string& animation) {
    if (animation == excited) _isExcited = false;
    ShowIdle();
  };
  ShowIdle();
}

void Mascot::ShowIdle() {
  if (CurrentBoard::IsAtTop()) return ShowWorried();
  int kind = ++_idles == rareIdle ? 4 : _dice.Int(0, usualIdles) == 0 ? 3 : 2;
  Play(fmt::format("daiji{}", kind));
}

void Mascot::Play(std::string_view animation) {
  Skeleton* figure = Owner().Get<Skeleton>();
  if (figure && !_isExcited) figure->Play(animation, false);
}

void Mascot::ShowXingFen() {
  Play(excited);
  _isExcited = true;
}

void Mascot::React(std::string_view name) {
  if (name == "kun") ShowKun();
  if (name == "jusang") ShowJuSang();
  if (name == "newbest") ShowNewBest();
  if (name == "worried") ShowWorried();
  if (name == "wave") Play("wave");
  if (name != "xingfen") return;
  ShowXingFen();
  Start(Tween::Row(&Owner()).Wait(laughDelay).Call([] { ManagerAudio::PlaySound("laugh", laughVolume); }));
}

}  // namespace game

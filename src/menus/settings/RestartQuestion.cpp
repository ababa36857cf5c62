#include "menus/settings/RestartQuestion.h"

#include <utility>

#include "base/Clock.h"
#include "scene/Object.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {

constexpr int worthAsking = 200;                        // points
constexpr double patience = 2, longestDoubleTap = 0.5;  // seconds
constexpr engine::Color white{1, 1, 1, 1}, coral{1, 0.48f, 0.36f, 1};

}  // namespace

bool RestartQuestion::Touched() {
  if (PlayerProfile::CurScore() < worthAsking) return true;
  if (!_isAsking) {
    Run(Ask());
    return false;
  }
  if (engine::Clock::Unscaled() - _askedAt < longestDoubleTap) return false;
  StopRoutines();
  Show(false);
  return true;
}

engine::Task<> RestartQuestion::Ask() {
  _askedAt = engine::Clock::Unscaled();
  Show(true);
  co_await engine::UnscaledSeconds(patience);
  Show(false);
}

void RestartQuestion::Show(bool isAsking) {
  if (std::exchange(_isAsking, isAsking) == isAsking) return;
  if (auto face = Owner().Get<engine::Image>()) face->color = isAsking ? coral : white;
  if (bubble) bubble->Show(isAsking);
  if (icon) {
    if (isAsking) _iconColor = icon->color;
    icon->color = isAsking ? white : _iconColor;
  }
  if (label) label->SayWords(isAsking ? "restart-sure" : "restart");
}

}  // namespace game

#include "minigames/lever/CountdownBar.h"

#include "buses/MessageQueue.h"
#include "controls/Button.h"
#include "host/PlatformBridge.h"
#include "scene/Object.h"
#include "state/GameGlobals.h"

namespace game {

void CountdownBar::Started() {
  Set(GameGlobals::MiniGameDuration);
  MessageQueue::SubscribeAlone<int>(
      MiniGameMessage::MiniGameCountDownTick, [this](const int& left) { Set(left); }, &Owner());
  if (!PlatformBridge::isDebug()) return;
  auto& button = Owner().Add<engine::Button>();
  button.sink = 0;
  button.tapped = [] { MessageQueue::PostAlone(MiniGameMessage::DebugWin); };
  if (auto image = Owner().Get<engine::Image>()) image->catches = true;
}

void CountdownBar::Set(int left) {
  int all = GameGlobals::MiniGameDuration;
  if (bar) bar->Set(all > 0 ? static_cast<float>(left) / static_cast<float>(all) : 0);
  if (seconds) seconds->Say(std::to_string(left));
  if (fill && left <= warnsFrom) fill->SetSprite("minigame/fill-low");
}

}  // namespace game

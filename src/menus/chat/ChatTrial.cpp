#include "menus/chat/ChatTrial.h"

#include <fmt/format.h>

#include "host/PlatformBridge.h"
#include "menus/chat/ChatPanel.h"

namespace game {

void ChatTrial::Started() {
  if (PlatformBridge::isDebug()) Owner().Part<ChatPanel>().input->changed.Add({this, &ChatTrial::Typed});
}

// No message begins with a space.
void ChatTrial::Typed(const std::string& text) {
  if (text != " ") return;
  constexpr size_t lines = 10;
  size_t number = _next++ % lines + 1;
  ChatPanel& chat = Owner().Part<ChatPanel>();
  chat.input->SetText("");
  std::string line = fmt::format("Line {}", number);
  if (number == lines)
    for (int word = 0; word < 60; ++word) line += " and on";
  chat.Say(false, line + "\n<link=0>How do I clear a row?</link>");
}

}  // namespace game

#include "controls/TextField.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Utf8.h"
#include "canvas/Label.h"
#include "scene/Object.h"

namespace engine {

namespace {

constexpr double blink = 0.5;  // seconds that the caret is seen, and then not

Ref<TextField> writing;

bool IsInsideLetter(char byte) { return (byte & 0xC0) == 0x80; }

}  // namespace

void TextField::Type(std::string_view typed) {
  if (writing) writing->_typed += typed;
}

bool TextField::IsWriting() { return static_cast<bool>(writing); }
TextField* TextField::InUse() { return writing.Get(); }

void TextField::SetText(std::string_view text) {
  if (_text == text) return;
  _text = text;
  Update();
  changed(_text);
}

void TextField::Pressed(const Finger& finger) {
  _finger = finger.number;
  if (writing == this) return;
  if (writing) writing->Leave();
  writing = this;
}

void TextField::EachFrame(double) {
  for (const Finger& finger : Touches::Now())
    if (finger.phase == Finger::Phase::Down && finger.number != _finger) Leave();
  _finger = -1;
  std::string typed = std::exchange(_typed, {});
  for (size_t at = 0; at < typed.size() && writing == this;) {
    size_t from = at;
    NextCharacter(typed, at);
    Take(typed.substr(from, at - from));
  }
  Update();
}

void TextField::Take(const std::string& letter) {
  if (letter == "\n") return Leave();
  std::string text = _text;
  if (letter != "\b") {
    auto letters = text.size() - static_cast<size_t>(std::ranges::count_if(text, IsInsideLetter));
    if (most > 0 && letters >= static_cast<size_t>(most)) return;
    return SetText(text + letter);
  }
  while (!text.empty() && IsInsideLetter(text.back())) text.pop_back();
  if (!text.empty()) text.pop_back();
  SetText(text);
}

void TextField::Leave() {
  if (writing != this) return;
  writing = nullptr;
  Update();
  entered(_text);
}

void TextField::Update() {
  if (hint) hint->Show(_text.empty());
  if (label) label->Say(_text);
  if (!caret) return;
  caret->Show(writing == this && std::fmod(Clock::Unscaled(), 2 * blink) < blink);
  if (label) caret->place.offset.x = label->TextSize().x;
}

}  // namespace engine

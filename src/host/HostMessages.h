#pragma once
#include <string>
#include <string_view>

namespace game {

// A component that the phone can talk to, by the name of its object.
class HostListener {
 public:
  virtual ~HostListener() = default;
  virtual void Hear(std::string_view message, const std::string& text) = 0;
};

// What the phone says to the game: a message by name, with one text. It is heard in the next frame, one at a
// time and in order. An object that isn't there yet hears it on arrival, so the phone may speak as early as
// it likes.
class HostMessages {
 public:
  static void Send(std::string_view object, std::string_view message, std::string_view text = "");
  static bool IsWaiting(std::string_view object, std::string_view message);  // it hasn't been heard yet
  static void Reset();
};

}  // namespace game

#pragma once
#include <cassert>
#include <functional>
#include <string_view>
#include <vector>

#include "app/Resets.h"
#include "base/MainThread.h"

namespace game {

// Values that live as long as the game does, beyond all scenes. A fresh game finds them as they were first.
// They belong to the main thread: a worker is handed what it needs.
//
//   struct Counters { int rounds = 0; };
//   Counters& My() { return Lasting<Counters>(); }
template <class T>
T& Lasting() {
  assert(engine::MainThread::IsCurrent());
  static T value;
  static const bool resets = (Resets::Add([] { value = T(); }), true);
  static_cast<void>(resets);
  return value;
}

// The same for a class whose Fields are static: once somebody has called Remember, a fresh game finds them as
// they were then.
template <class T>
class FirstValues {
 public:
  static bool Remember() {
    T().VisitFields(
        [](std::string_view, auto& value) { All().push_back([&value, first = value] { value = first; }); });
    Resets::Add([] {
      for (auto& putBack : All()) putBack();
    });
    return true;
  }

 private:
  static std::vector<std::function<void()>>& All() {
    static std::vector<std::function<void()>> all;
    return all;
  }
};

}  // namespace game

// Prints what the two things cost that the game does all the time: telling the screen what to show, and
// remembering the player.
#include <fmt/format.h>

#include <chrono>
#include <filesystem>

#include "device/Preferences.h"
#include "messaging/Messenger.h"
#include "scene/World.h"

using namespace engine;

namespace {

// Times two pieces of work with one stopwatch: a million messages posted to a subscriber, and a
// store of 200 keys written again and again in a temporary folder.
template <class Work>
double Seconds(Work work) {
  auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

double PostAMillion() {
  OVF::Messenger bus;
  int64_t heard = 0;
  bus.Subscribe<int>("score", [&](int score) { heard += score; });
  return Seconds([&] {
    for (int frame = 0; frame < 1000; ++frame) {
      // A thousand messages and then a frame, a thousand times over.
      for (int i = 0; i < 1000; ++i) bus.Post("score", 1);
      World::Frame(World::longestFrame);
    }
    // Each message adds 1, so the sum is the number that arrived by the end of the last frame.
    if (heard != 1'000'000) fmt::print("only {} messages have arrived\n", heard);
  });
}

double SaveStore() {
  auto folder = std::filesystem::temp_directory_path() / "tideline-bench";
  Preferences::SetFolder(folder);
  constexpr int saves = 100;
  double seconds = Seconds([] {
    for (int save = 0; save < saves; ++save) {
      // Every save gets new texts, so the time includes making and setting all 200.
      for (int key = 0; key < 200; ++key)
        Preferences::SetText(fmt::format("KEY_{}", key), fmt::format("{{\"count\":{}}}", save));
      Preferences::SaveNow();
    }
  });
  std::filesystem::remove_all(folder);
  // Seconds for one save; main turns them into milliseconds.
  return seconds / saves;
}

}  // namespace

int main() {
  fmt::print("1,000,000 posted messages: {:.3f} s\n", PostAMillion());
  fmt::print("a store of 200 keys saved: {:.2f} ms\n", SaveStore() * 1000);
}

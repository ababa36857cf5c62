// Prints what it costs to ask whether an ad may come, when none may: the game asks after each round.
#include <fmt/format.h>

#include <chrono>
#include <filesystem>
#include <string>

#include "ads/AdPolicy.h"
#include "device/Preferences.h"
#include "state/PlayerProfile.h"

using namespace game;

// Sets up a fresh profile in a temporary folder and takes one turn under a plan that allows it.
// Then it changes that plan in one way at a time and times the same question 100,000 times for
// each. The reason printed is the policy's own answer, so a row shows which check really refused.
int main() {
  auto folder = std::filesystem::temp_directory_path() / "tideline-bench-ads";
  engine::Preferences::SetFolder(folder);
  PlayerProfile::Load();
  PlayerProfile::UpdateActiveDay();
  const Entrance always{.startday = 1, .startrate = 1, .toprate = 1};
  InterAdsConfig plan{.start_time_unit = "day", .start_time_num = 1, .roundover = always, .replay = always};
  AdPolicy::TakeTurn(InterAdEntrance::RoundOver, plan);
  for (const char* why : {"switch_off", "new_protect", "cool_time", "capping", "probability"}) {
    std::string reason = why;
    // Each case starts from the untouched plan, so the changes never add up.
    InterAdsConfig refusing = plan;
    if (reason == "switch_off") refusing.replay.startday = 0;
    if (reason == "new_protect") refusing.start_time_num = 100;
    // Set in every case: 1000 for the case it is about, -1 for the four others.
    refusing.cool_time = reason == "cool_time" ? 1000 : -1;
    if (reason == "capping") refusing.replay.startcap = refusing.replay.topcap = -1;
    if (reason == "probability") refusing.replay.startrate = refusing.replay.toprate = 0;
    constexpr int questions = 100'000;
    std::string answer;
    auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < questions; ++i) answer = AdPolicy::TakeTurn(InterAdEntrance::Replay, refusing).reason;
    std::chrono::duration<double, std::micro> passed = std::chrono::steady_clock::now() - start;
    fmt::print("{:12} {:6.2f} us\n", answer, passed.count() / questions);
  }
  std::filesystem::remove_all(folder);
}

// Prints what it costs the game to tell its own server something: the main thread's time for an event, and
// what a flood of them does to frames and memory. The server is somebody who never answers.
#include "state/neighbours/Reports.h"

#include <fmt/format.h>
#include <time.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "analytics/AnalyticsRoom.h"
#include "analytics/ServerReports.h"
#include "app/Resets.h"
#include "device/Preferences.h"
#include "host/HostRoom.h"
#include "host/LocalHost.h"
#include "scene/World.h"
#include "state/PlayerProfile.h"

using namespace game;

namespace {

// Of this thread alone, whatever else the machine does.
template <class Work>
double Micros(Work work) {
  auto now = [] {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e6 + static_cast<double>(time.tv_nsec) / 1e3;
  };
  double start = now();
  work();
  return now() - start;
}

double MemoryInMegabytes() {
  size_t all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return static_cast<double>(resident) * 4096 / 1e6;
}

void Tell() {
  Reports::Get().Event(
      "Time_Limited_Box_Show",
      engine::Json::Object({{"ShowTotalTimes", 3}, {"BoxToastShow", "true"}, {"BoxLocation", 1}}));
}

}  // namespace

int main() {
  auto folder = std::filesystem::temp_directory_path() / "tideline-bench";
  std::filesystem::create_directories(folder);
  engine::Preferences::SetFolder(folder);
  LocalHost phone(engine::Json::Parse(R"({"config": {
    "Application.EventReport.Server": "http://127.0.0.1:9",
    "Application.EventReport.SigningKey": "0123456789abcdef0123456789abcdef"}})"));
  Host::Use(&phone);
  HostRoom::Open();
  AnalyticsRoom::Open();
  PlayerProfile::Load();

  Tell();
  while (ServerReports::Instance().Mail()->IsWriting()) engine::World::Frame(1. / 60);
  constexpr int frames = 1000, eventsAFrame = 100;
  double before = MemoryInMegabytes(), told = 0, longest = 0;
  for (int frame = 0; frame < frames; ++frame) {
    double took = Micros([] {
      for (int event = 0; event < eventsAFrame; ++event) Tell();
    });
    told += took;
    longest = std::max(longest, took + Micros([] { engine::World::Frame(1. / 60); }));
  }
  fmt::print("an event: {:.1f} us of the main thread\n", told / frames / eventsAFrame);
  fmt::print("{} events: {:.1f} MB more, the longest of {} frames {:.1f} ms\n", frames * eventsAFrame,
             MemoryInMegabytes() - before, frames, longest / 1000);
  engine::World::Quit();
  Resets::Run();
  Host::Use(nullptr);
  std::filesystem::remove_all(folder);
}

// Prints how soon the journey's longest map is there, and what scrolling it costs the game itself.
//   bench_map
#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <vector>

#include "Driver.h"
#include "controls/Scroll.h"
#include "device/Screen.h"
#include "house/House.h"
#include "modes/journey/JourneyModel.h"
#include "scene/World.h"
#include "state/PlayerProfile.h"

using namespace engine;
using namespace game;

namespace {

double Now(clockid_t clock) {
  timespec now{};
  clock_gettime(clock, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  std::string data = std::filesystem::temp_directory_path() / "tideline-XXXXXX";
  if (!mkdtemp(data.data())) return 1;
  {
    House house({.content = House::BuiltContent(), .data = data});
    auto screen = Screen::Open("Tideline", 1080, 1920);
    if (!screen) return 1;
    house.Open();
    auto frames = [&](int count) {
      while (count-- > 0) {
        World::Frame(World::longestFrame);
        screen->Draw();
      }
    };
    while (World::FindScene("LoadingScene")) frames(1);
    frames(120);
    PlayerProfile::SkipGuide();
    JourneyModel& journey = JourneyModel::Instance();
    for (int opened = 0; opened < 3; ++opened) {  // the third is the longest
      journey.calendar.Close(true);
      journey.calendar.OpenNext();
    }
    journey.MarkMapSeen();

    double start = Now(CLOCK_MONOTONIC);
    journey.OpenMap("from_menu");
    frames(1);
    fmt::print("first picture after    {:6.1f} ms\n", Now(CLOCK_MONOTONIC) - start);
    frames(60);

    bench::SilenceDriver();
    Object* map = Object::Find("scrollView");
    auto scroll = map ? map->Get<Scroll>() : nullptr;
    if (!scroll) return 1;
    std::vector<double> costs;
    for (float y = scroll->Position().y; y > 0; y -= 40) {
      scroll->ScrollTo({0, y});
      double begin = Now(CLOCK_THREAD_CPUTIME_ID);
      World::Frame(World::longestFrame);
      screen->Draw();
      costs.push_back(Now(CLOCK_THREAD_CPUTIME_ID) - begin);
    }
    std::ranges::sort(costs);
    fmt::print("a frame while it moves {:6.3f} ms, the slowest {:.3f} ms, {} draw calls\n",
               costs[costs.size() / 2], costs.back(), screen->DrawCalls());
  }
  std::error_code ignored;
  std::filesystem::remove_all(data, ignored);
}

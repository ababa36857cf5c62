// Prints how soon the journey's longest map is there, and what scrolling it costs the game itself.
//   bench_map
#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "Clocks.h"
#include "Driver.h"
#include "OpenGame.h"
#include "controls/Scroll.h"
#include "modes/journey/JourneyProgress.h"
#include "scene/World.h"
#include "state/PlayerProfile.h"

using namespace engine;
using namespace game;
using bench::Now;

// Opens the game, moves the journey's calendar on three times and measures its map twice: by the
// wall clock until the first frame is over, then by this thread's clock while it scrolls. The
// driver is silenced only in between, so the first figure includes its work and the second does
// not.
int main() {
  bench::OpenGame game(1080, 1920);
  game.Open();
  game.PassLoading();
  game.Frames(120);
  PlayerProfile::SkipGuide();
  JourneyProgress& journey = JourneyProgress::Instance();
  for (int opened = 0; opened < 3; ++opened) {  // the third is the longest
    journey.calendar.Close(true);
    journey.calendar.OpenNext();
  }
  journey.MarkMapSeen();

  double start = Now(CLOCK_MONOTONIC);
  journey.OpenMap("from_menu");
  game.Frames(1);
  fmt::print("first picture after    {:6.1f} ms\n", Now(CLOCK_MONOTONIC) - start);
  game.Frames(60);

  bench::SilenceDriver();
  Object* map = Object::Find("scrollView");
  auto scroll = map ? map->Get<Scroll>() : nullptr;
  if (!scroll) return 1;
  std::vector<double> costs;
  // Down to the end in steps of 40, one frame each: from 100 the stops are 100, 60 and 20.
  for (float y = scroll->Position().y; y > 0; y -= 40) {
    scroll->ScrollTo({0, y});
    double begin = Now(CLOCK_THREAD_CPUTIME_ID);
    game.Frames(1);
    costs.push_back(Now(CLOCK_THREAD_CPUTIME_ID) - begin);
  }
  std::ranges::sort(costs);
  // The middle and the last of the sorted times; the draw calls are those of the final frame
  // alone.
  fmt::print("a frame while it moves {:6.3f} ms, the slowest {:.3f} ms, {} draw calls\n",
             costs[costs.size() / 2], costs.back(), game.Screen().DrawCalls());
}

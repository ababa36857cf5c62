// Prints what a busy board costs: time, draw calls and memory.
//   bench_drawing CONTENT [PICTURE.png]
#include <GLES3/gl3.h>
#include <fmt/format.h>
#include <sys/resource.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <new>

#include "BusyBoard.h"
#include "Clocks.h"
#include "Driver.h"
#include "EngineKinds.h"
#include "assets/Files.h"
#include "device/Screen.h"
#include "scene/World.h"

using bench::Now;

namespace {
// Measures one busy board in several ways, and the order matters. With the driver at work come the
// time on the wall, the work of all threads, the peak memory and the picture. Then the driver is
// silenced for the game's own time, and at last the board rests so that an idle frame's
// allocations can be counted. The counter is fed by the replaced operator new and is atomic
// because any thread may allocate.
std::atomic<long> allocations = 0;
}

// The standard array forms end up here too, so they are counted. Direct calls of malloc are not.
void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept {
  ++allocations;
  return std::malloc(size);
}
// Must stay free, since both forms of new above take their memory from malloc.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {

// The middle one of many runs, in milliseconds.
template <class Work>
double Typical(int runs, clockid_t clock, Work work) {
  std::vector<double> times;
  for (int i = 0; i < runs; ++i) {
    double start = Now(clock);
    work();
    times.push_back(Now(clock) - start);
  }
  // Only the middle element has to be in its place: for 200 runs, the one at index 100.
  std::ranges::nth_element(times, times.begin() + runs / 2);
  return times[static_cast<size_t>(runs) / 2];
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    fmt::print(stderr, "usage: bench_drawing CONTENT [PICTURE.png]\n");
    return 2;
  }
  // The 0 leaves a driver alone that the caller has already chosen.
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  engine::Files::SetFolder(arguments[1]);
  engine::AddEngineKinds();
  auto screen = engine::Screen::Open("Tideline", 540, 960);
  if (!screen) return 1;
  bench::BusyBoard board;
  fmt::print("objects besides bars and bursts {:8}\n", board.Nodes());

  int mostCalls = 0;
  double whole = Typical(200, CLOCK_MONOTONIC, [&] {
    board.Frame();
    screen->Draw();
    // Waits until the commands are carried out; otherwise the clock could stop before the painting
    // is done.
    glFinish();
    mostCalls = std::max(mostCalls, screen->DrawCalls());
  });
  fmt::print("busy frame with this driver     {:8.2f} ms\n", whole);
  fmt::print("draw calls, at most             {:8}\n", mostCalls);
  // Where the driver paints in software, its threads are what drains the battery.
  constexpr int frames = 300;
  double before = Now(CLOCK_PROCESS_CPUTIME_ID);
  for (int i = 0; i < frames; ++i) {
    board.Frame();
    screen->Draw();
    glFinish();
  }
  double work = (Now(CLOCK_PROCESS_CPUTIME_ID) - before) / frames;
  fmt::print("the same, all threads' work     {:8.2f} ms\n", work);
  rusage use{};
  getrusage(RUSAGE_SELF, &use);
  // Linux gives kilobytes here.
  fmt::print("peak memory                     {:8.0f} MB\n", static_cast<double>(use.ru_maxrss) / 1024);
  if (count > 2) screen->Shot(arguments[2]);

  // The main thread's own time, however busy the machine is.
  bench::SilenceDriver();
  double own = Typical(3000, CLOCK_THREAD_CPUTIME_ID, [&] {
    board.Frame();
    screen->Draw();
  });
  fmt::print("busy frame, the game's own time {:8.3f} ms\n", own);
  double unseen = Typical(3000, CLOCK_THREAD_CPUTIME_ID, [&] { board.Frame(); });
  // Milliseconds a frame become frames a second: 0.5 ms would be 2000.
  fmt::print("busy frames a second, unseen    {:8.0f}\n", 1000 / unseen);

  board.Rest();
  // Takes in whatever Rest has changed, so that the counted frame is truly idle.
  screen->Draw();
  long known = allocations;
  board.Frame();
  screen->Draw();
  fmt::print("allocations in an idle frame    {:8}\n", allocations - known);
  engine::World::Reset();
}

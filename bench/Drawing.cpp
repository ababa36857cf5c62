// Prints what drawing costs: time, draw calls and memory, on the board of a lively round.
//   bench_drawing CONTENT [PICTURE.png]     the picture shows the quiet board of the mock-up
#include <epoxy/gl.h>
#include <fmt/format.h>
#include <sys/resource.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdlib>
#include <new>

#include "BoardPicture.h"
#include "Driver.h"
#include "device/Window.h"
#include "draw/GlPainter.h"
#include "draw/NullPainter.h"

namespace {
std::atomic<long> allocations = 0;
}

void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept {
  ++allocations;
  return std::malloc(size);
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {

using Time = std::chrono::steady_clock;
constexpr engine::Vec2 Canvas{1080, 1920};

double Since(Time::time_point start) {
  return std::chrono::duration<double, std::milli>(Time::now() - start).count();
}

// The middle one of many runs.
template <class Work>
double Typical(int runs, Work work) {
  std::vector<double> times;
  for (int i = 0; i < runs; ++i) {
    Time::time_point start = Time::now();
    work(i);
    times.push_back(Since(start));
  }
  std::ranges::nth_element(times, times.begin() + runs / 2);
  return times[runs / 2];
}

}  // namespace

int main(int count, char** arguments) {
  Time::time_point start = Time::now();
  if (count < 2) {
    fmt::print(stderr, "usage: bench_drawing CONTENT [PICTURE.png]\n");
    return 2;
  }
  std::filesystem::path content = arguments[1];
  auto window = engine::Window::Open("Tideline", 1080, 1920);
  if (!window) return 1;
  engine::SpriteSheet sheet = engine::SpriteSheet::Open(content / "pictures");
  engine::Fonts fonts(content / "fonts");
  engine::GlPainter painter(sheet, fonts.Glyphs(), content / "shaders");
  bench::BoardPicture board(sheet, fonts);

  auto frame = [&](double seconds, bool busy) {
    painter.Begin(window->Pixels(), Canvas, {});
    board.Paint(painter, seconds, busy);
    painter.End();
  };
  frame(0, true);
  window->Show();
  glFinish();
  fmt::print("first frame after               {:8.1f} ms\n", Since(start));

  auto busy = [&](int i) { frame(i / 60.0, true); };
  double whole = Typical(200, [&](int i) {
    busy(i);
    window->Show();
    glFinish();
  });
  fmt::print("busy frame with this driver     {:8.2f} ms\n", whole);
  fmt::print("draw calls                      {:8}\n", painter.DrawCalls());
  rusage use{};
  getrusage(RUSAGE_SELF, &use);
  fmt::print("peak memory                     {:8.0f} MB\n", static_cast<double>(use.ru_maxrss) / 1024);
  if (count > 2) {
    frame(0, false);
    window->Shot(arguments[2]);
  }

  bench::SilenceDriver();
  fmt::print("busy frame, the game's own time {:8.3f} ms\n", Typical(2000, busy));

  frame(0, false);
  long before = allocations;
  frame(0, false);
  fmt::print("allocations in an idle frame    {:8}\n", allocations - before);

  engine::NullPainter nobody;
  double unseen = Typical(2000, [&](int i) { board.Paint(nobody, i / 60.0, true); });
  fmt::print("busy frames a second, unseen    {:8.0f}\n", 1000 / unseen);
}

// Prints how long a player waits for the first picture, and what the game then needs while he thinks.
//   bench_start [SECONDS]     how long it runs, 10 unless told otherwise
#include <GLES3/gl3.h>
#include <fmt/format.h>
#include <sys/resource.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <sstream>
#include <string>

#include "Clocks.h"
#include "OpenGame.h"
#include "scene/World.h"
#include "services/dialogs/DialogController.h"

using engine::World;
using game::DialogController;

namespace {

// Since the system started this process, in milliseconds; it counts in hundredths of a second.
double Running() {
  std::stringstream state;
  state << std::ifstream("/proc/self/stat").rdbuf();
  std::string word;
  constexpr int startTime = 22;
  for (int i = 0; i < startTime; ++i) state >> word;
  return bench::Now(CLOCK_BOOTTIME) - std::stod(word) * 1e3 / static_cast<double>(sysconf(_SC_CLK_TCK));
}

// What all threads work in one frame, in milliseconds: where the driver paints in software, so much of the
// battery a resting screen costs.
double WorkOfFrame(bench::OpenGame& game) {
  constexpr int frames = 120;
  double before = bench::Now(CLOCK_PROCESS_CPUTIME_ID);
  for (int i = 0; i < frames; ++i) {
    game.Frames(1);
    glFinish();
  }
  return (bench::Now(CLOCK_PROCESS_CPUTIME_ID) - before) / frames;
}

}  // namespace

int main(int count, char** arguments) {
  bench::OpenGame game(540, 960);
  game.Open();
  game.Frames(1);
  fmt::print("first picture after {:6.0f} ms\n", Running());

  double seconds = count > 1 ? std::atof(arguments[1]) : 10;
  for (double passed = 0; passed < seconds; passed += World::longestFrame) {
    game.Frames(1);
    glFinish();  // as a screen's rhythm would
  }
  fmt::print("the first lesson    {:6.2f} ms a frame, all threads together\n", WorkOfFrame(game));
  for (const char* dialog : {"SettingsDialog", "NothingKeptDialog"}) {
    DialogController::Open(dialog);
    World::Pass(2);
    fmt::print("{:20}{:6.2f} ms\n", dialog, WorkOfFrame(game));
    DialogController::Close(dialog);
  }
  rusage use{};
  getrusage(RUSAGE_SELF, &use);
  fmt::print("peak memory         {:6.0f} MB\n", static_cast<double>(use.ru_maxrss) / 1024);
}

// Prints how long a player waits for the first picture, and what the game then needs while he thinks.
//   bench_start [SECONDS]     how long it runs, 10 unless told otherwise
#include <GLES3/gl3.h>
#include <fmt/format.h>
#include <sys/resource.h>
#include <unistd.h>

#include <cstdlib>
#include <ctime>
#include <fstream>
#include <sstream>

#include "device/Screen.h"
#include "house/House.h"
#include "scene/World.h"
#include "services/dialogs/DialogController.h"

using namespace engine;

namespace {

// Since the system started this process, in milliseconds; it counts in hundredths of a second.
double Running() {
  std::stringstream state;
  state << std::ifstream("/proc/self/stat").rdbuf();
  std::string word;
  constexpr int startTime = 22;
  for (int i = 0; i < startTime; ++i) state >> word;
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  double started = std::stod(word) / static_cast<double>(sysconf(_SC_CLK_TCK));
  return (static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9 - started) * 1e3;
}

// What all threads work in one frame, in milliseconds: where the driver paints in software, so much of the
// battery a resting screen costs.
double WorkOfFrame(Screen& screen) {
  constexpr int frames = 120;
  auto worked = [] {
    timespec now{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
  };
  double before = worked();
  for (int i = 0; i < frames; ++i) {
    World::Frame(World::longestFrame);
    screen.Draw();
    glFinish();
  }
  return (worked() - before) / frames;
}

}  // namespace

int main(int count, char** arguments) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  std::string data = std::filesystem::temp_directory_path() / "tideline-XXXXXX";
  if (!mkdtemp(data.data())) return 1;
  {
    game::House house({.content = game::House::BuiltContent(), .data = data});
    auto screen = Screen::Open("Tideline", 540, 960);
    if (!screen) return 1;
    house.Open();
    World::Frame(World::longestFrame);
    screen->Draw();
    fmt::print("first picture after {:6.0f} ms\n", Running());

    double seconds = count > 1 ? std::atof(arguments[1]) : 10;
    for (double passed = 0; passed < seconds; passed += World::longestFrame) {
      World::Frame(World::longestFrame);
      screen->Draw();
      glFinish();  // as a screen's rhythm would
    }
    fmt::print("the first lesson    {:6.2f} ms a frame, all threads together\n", WorkOfFrame(*screen));
    for (const char* dialog : {"SettingsDialog", "NothingKeptDialog"}) {
      game::DialogController::Open(dialog);
      World::Pass(2);
      fmt::print("{:20}{:6.2f} ms\n", dialog, WorkOfFrame(*screen));
      game::DialogController::Close(dialog);
    }
    rusage use{};
    getrusage(RUSAGE_SELF, &use);
    fmt::print("peak memory         {:6.0f} MB\n", static_cast<double>(use.ru_maxrss) / 1024);
  }
  std::error_code ignored;
  std::filesystem::remove_all(data, ignored);
}

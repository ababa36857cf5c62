// Prints how long a player waits for the first picture, and what the game then needs while he thinks.
//   bench_start [window]     in a real window, where each frame is also copied to the screen
#include <GLES3/gl3.h>
#include <fmt/format.h>
#include <sys/resource.h>
#include <unistd.h>

#include <fstream>
#include <memory>
#include <sstream>
#include <string>
#include <string_view>

#include "Clocks.h"
#include "OpenGame.h"
#include "modes/journey/JourneyProgress.h"
#include "scene/World.h"
#include "services/dialogs/DialogController.h"
#include "state/MiniGameFacts.h"
#include "state/PlayerProfile.h"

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

// What the process holds at the moment, in MB.
double Held() {
  long pages = 0, held = 0;
  std::ifstream("/proc/self/statm") >> pages >> held;
  return static_cast<double>(held) * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

void Watch(bench::OpenGame& game, double seconds) {
  for (double passed = 0; passed < seconds; passed += World::longestFrame) {
    game.Frames(1);
    glFinish();  // as a screen's rhythm would
  }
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
  bool isInWindow = count > 1 && arguments[1] == std::string_view("window");
  auto game = isInWindow ? std::make_unique<bench::OpenGame>(bench::OpenGame::InAWindow{})
                         : std::make_unique<bench::OpenGame>(540, 960);
  game->Open();
  game->Frames(1);
  fmt::print("first picture after {:6.0f} ms\n", Running());

  Watch(*game, 10);
  fmt::print("the first lesson    {:6.2f} ms a frame, all threads together\n", WorkOfFrame(*game));
  for (const char* dialog : {"SettingsDialog", "NothingKeptDialog"}) {
    DialogController::Open(dialog);
    World::Pass(2);
    fmt::print("{:20}{:6.2f} ms\n", dialog, WorkOfFrame(*game));
    DialogController::Close(dialog);
  }
  rusage use{};
  getrusage(RUSAGE_SELF, &use);
  fmt::print("peak memory         {:6.0f} MB\n", static_cast<double>(use.ru_maxrss) / 1024);

  game::PlayerProfile::SkipGuide();
  game::JourneyProgress& journey = game::JourneyProgress::Instance();
  journey.calendar.OpenNext();
  journey.MarkMapSeen();
  journey.OpenMap("from_menu");
  Watch(*game, 5);
  for (game::MiniGameType each : game::everyMiniGame) {
    World::Load(game::FactsOf(each).scene);
    Watch(*game, 5);
  }
  World::Load("GameScene3");
  Watch(*game, 5);
  fmt::print("after each mode     {:6.0f} MB held\n", Held());
}

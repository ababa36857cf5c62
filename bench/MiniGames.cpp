// Prints for each mini game how soon its scene is there, what a frame of its round costs the game itself, and
// what all threads work where the driver paints in software.
//   bench_minigames
#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <vector>

#include "Driver.h"
#include "device/Screen.h"
#include "house/House.h"
#include "scene/World.h"
#include "services/dialogs/DialogController.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"

using namespace engine;
using namespace game;

namespace {

constexpr std::pair<std::string_view, std::string_view> games[] = {{"Wc", "WcScene"},
                                                                   {"Laser", "LaserScene"},
                                                                   {"SaveCar", "SaveCarScene"},
                                                                   {"FireFighting", "FireFightingSceen"},
                                                                   {"Game3D", "GameScene3D"}};

double Now(clockid_t clock) {
  timespec now{};
  clock_gettime(clock, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

void Frames(Screen& screen, int count) {
  while (count-- > 0) {
    World::Frame(World::longestFrame);
    screen.Draw();
  }
}

// The time until its first picture; then it is played for some seconds, and the blocks have reached the
// lever.
double Enter(Screen& screen, std::string_view scene) {
  double start = Now(CLOCK_MONOTONIC);
  World::Load(scene);
  Frames(screen, 2);
  double ready = Now(CLOCK_MONOTONIC) - start;
  Frames(screen, 60);
  DialogController::Close("MiniGameSkillDescription");
  Frames(screen, 480);
  return ready;
}

// The middle one and the slowest of a few seconds.
std::pair<double, double> CostOfFrame(Screen& screen, clockid_t clock) {
  std::vector<double> costs(240);
  for (double& cost : costs) {
    double begin = Now(clock);
    Frames(screen, 1);
    cost = Now(clock) - begin;
  }
  std::ranges::sort(costs);
  return {costs[costs.size() / 2], costs.back()};
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  std::string data = std::filesystem::temp_directory_path() / "tideline-XXXXXX";
  if (!mkdtemp(data.data())) return 1;
  {
    House house({.content = House::BuiltContent(), .data = data});
    auto screen = Screen::Open("Tideline", 540, 960);
    if (!screen) return 1;
    house.Open();
    while (World::FindScene("LoadingScene")) Frames(*screen, 1);
    PlayerProfile::SkipGuide();
    for (auto [game, scene] : games) ManagerLocalData::SetInt(fmt::format("total_start_times{}", game), 1);
    for (auto [game, scene] : games) {
      double ready = Enter(*screen, scene);
      auto [usual, slowest] = CostOfFrame(*screen, CLOCK_PROCESS_CPUTIME_ID);
      fmt::print("{:13}there after {:4.0f} ms, all threads {:5.1f} ms a frame, the slowest {:.1f} ms\n", game,
                 ready, usual, slowest);
    }
    bench::SilenceDriver();
    for (auto [game, scene] : games) {
      Enter(*screen, scene);
      auto [usual, slowest] = CostOfFrame(*screen, CLOCK_THREAD_CPUTIME_ID);
      fmt::print("{:13}the game itself {:.3f} ms a frame, the slowest {:.3f} ms\n", game, usual, slowest);
    }
  }
  std::error_code ignored;
  std::filesystem::remove_all(data, ignored);
}

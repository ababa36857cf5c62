// What the game in depth costs while a hundred shards of two rows fly about.
//   bench_depth [PICTURE.png]
#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "Clocks.h"
#include "Driver.h"
#include "OpenGame.h"
#include "board/loops/RoundNow.h"
#include "device/Preferences.h"
#include "minigames/glass/GlassShards.h"
#include "scene/World.h"

using namespace engine;
using namespace game;

namespace {

// Loads the 3D scene, waits until the player could move, and then times five rounds of bursting
// shards by this thread's own clock. The driver is silenced before the measuring, so the figures
// hold the game's work and not the painting.
double Now() { return bench::Now(CLOCK_THREAD_CPUTIME_ID); }

void BurstTwoRows() {
  auto shards = Object::Find("GamePlay3DDialog")->GetBelow<GlassShards>();
  // Eight pieces of 2 by 1: x is 0, 2, 4, 6 in row 2 and again in row 3.
  for (int i = 0; i < 8; ++i)
    shards->Burst({{static_cast<float>(i % 4) * 2, static_cast<float>(i / 4) + 2}, {2, 1}}, {0.2f, 0.5f, 1});
}

}  // namespace

int main(int count, char** arguments) {
  bench::OpenGame game(1080, 1920, 1);
  Preferences::SetText("GUIDE", R"({"step":0,"end":true})");
  Preferences::SetInt("IS_MOVIE_MODE_SHOWED", 1);
  Preferences::SetInt("HOW_TO_PLAY_FLAGGame3D", 1);
  game.Open();
  game.PassLoading();
  World::Load("GameScene3D");
  World::Pass(0.1);
  while (!RoundNow::UserCanMove()) World::Frame(World::longestFrame);

  // The picture has to be taken while the driver still draws.
  if (count > 1) {
    BurstTwoRows();
    World::Pass(0.35);
    game.Screen().Shot(arguments[1]);
  }
  game.Screen().Draw();
  bench::SilenceDriver();
  std::vector<double> moving, all;
  int calls = 0;
  for (int burst = 0; burst < 5; ++burst) {
    BurstTwoRows();
    for (int frame = 0; frame < 90; ++frame) {
      double start = Now();
      World::Frame(World::longestFrame);
      moving.push_back(Now() - start);
      game.Screen().Draw();
      // Counted from the same start, so this includes the moving.
      all.push_back(Now() - start);
      calls = std::max(calls, game.Screen().DrawCalls());
    }
    // Time for the shards to go, unmeasured, before the next burst.
    World::Pass(6);
  }
  for (auto* times : {&moving, &all}) std::ranges::sort(*times);
  fmt::print("the game's own time a frame     {:8.3f} ms, {:.3f} of it moving\n", all[all.size() / 2],
             moving[moving.size() / 2]);
  // Of 450 sorted frames this is number 445 counted from 0, so only four come after it.
  fmt::print("the slowest of a hundred        {:8.3f} ms\n", all[all.size() * 99 / 100]);
  fmt::print("draw calls, at most             {:8}\n", calls);
}

// Plays a round by finger to its end, begins another one, and prints what its frames cost, the slowest ones
// first.
//   bench_round [SLIDES]
#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "Clocks.h"
#include "Driver.h"
#include "OpenGame.h"
#include "base/Clock.h"
#include "board/loops/BaseGameLoop.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/BoardScreen.h"
#include "board/rules/BoardSimulator.h"
#include "canvas/Stage.h"
#include "controls/Button.h"
#include "device/Preferences.h"
#include "input/Touches.h"
#include "scene/World.h"
#include "state/GameGlobals.h"

using namespace engine;
using namespace game;

namespace {

struct Cost {
  double milliseconds, moving;
  int drawCalls;
  double at;
  GamesStatus status;
};

double Now() { return bench::Now(CLOCK_THREAD_CPUTIME_ID); }

class Player {
 public:
  explicit Player(Screen& screen) : _screen(screen) {}

  void Frame() {
    double start = Now();
    World::Frame(World::longestFrame);
    double moving = Now() - start;
    _screen.Draw();
    costs.push_back({Now() - start, moving, _screen.DrawCalls(), Clock::Game(), Status()});
  }
  void Frames(int count) {
    while (count-- > 0) Frame();
  }
  void PassUntilTurnOrEnd() {
    for (int frames = 0; Status() != GamesStatus::Idle && !IsOver() && frames < 600; ++frames) Frame();
  }
  static bool IsOver() { return Status() == GamesStatus::GameOverEnd; }

  void Slide(bool isCareful) {
    std::optional<Move> move;
    if (isCareful) move = BoardSimulator::FindHint(CurrentBoard::GetBoard());
    for (int cell = 0; !move && cell < CurrentBoard::GetBoard().Cells(); ++cell) {
      const Block* block = CurrentBoard::GetBlockAt(cell);
      if (!block) continue;
      rules::SlideRange range = CurrentBoard::GetSlideRange(*block);
      if (range.left == range.right) continue;
      int column = CurrentBoard::ColumnOf(cell);
      move = Move{range.left < column ? -1 : 1, 0, cell};
    }
    if (!move) return;
    constexpr int frames = 12;
    int slides = GameGlobals::Round.slides;
    Vec2 from = BoardScreen::Current().GetSpecialStarPosition(move->cell);
    float way = static_cast<float>(move->dx * GameGlobals::CellWidth) * Stage::Pixels().x / 1080;
    Touches::Down(0, from);
    for (int i = 1; i <= frames; ++i) {
      Frame();
      Touches::Move(0, from + Vec2{way * static_cast<float>(i) / frames, 0});
    }
    Frame();
    Touches::Up(0, from + Vec2{way, 0});
    Frames(3);
    PassUntilTurnOrEnd();
    if (GameGlobals::Round.slides == slides) PutAside();
  }
  // A dialog that waits for its player covers the board.
  void PutAside() {
    if (!Button::PressBack()) {
      Touches::Down(0, Stage::Pixels() / 2);
      Frame();
      Touches::Up(0, Stage::Pixels() / 2);
    }
    Frames(60);
    PassUntilTurnOrEnd();
  }
  void Tap(std::string_view name) {
    Object* button = Object::Find(name);
    if (!button) return;
    Vec2 at = button->ToScreen() * button->Rect().Center();
    Touches::Down(0, at);
    Frames(5);
    Touches::Up(0, at);
    Frames(5);
  }

  std::vector<Cost> costs;

 private:
  static GamesStatus Status() {
    BaseGameLoop* loop = BaseGameLoop::Current();
    return loop ? loop->Status() : GamesStatus::InitStart;
  }
  Screen& _screen;
};

}  // namespace

int main(int count, char** arguments) {
  int slides = count > 1 ? std::atoi(arguments[1]) : 100;
  bench::OpenGame game(1080, 1920, 1);
  Preferences::SetText("GUIDE", R"({"step":0,"end":true})");
  Preferences::SetInt("IS_MOVIE_MODE_SHOWED", 1);
  game.Open();
  bench::SilenceDriver();
  Player player(game.Screen());
  player.PassUntilTurnOrEnd();
  for (int i = 0; i < slides; ++i) player.Slide(true);
  while (!player.IsOver()) player.Slide(false);
  player.Frames(180);
  player.Tap("btnAgain");
  player.PassUntilTurnOrEnd();
  for (int i = 0; i < 5; ++i) player.Slide(true);

  std::vector<Cost>& costs = player.costs;
  std::ranges::sort(costs, std::greater(), &Cost::milliseconds);
  Cost most = std::ranges::max(costs, {}, &Cost::drawCalls);
  fmt::print("{} frames, the middle one {:.3f} ms; most draw calls {}, at {:.2f} s, state {}\n", costs.size(),
             costs[costs.size() / 2].milliseconds, most.drawCalls, most.at, static_cast<int>(most.status));
  for (size_t i = 0; i < std::min<size_t>(12, costs.size()); ++i)
    fmt::print("{:7.3f} ms ({:.3f} moving), {} draw calls, at {:.2f} s, state {}\n", costs[i].milliseconds,
               costs[i].moving, costs[i].drawCalls, costs[i].at, static_cast<int>(costs[i].status));
}

/*
 * Builds a board from a template file and keeps it busy through the engine's own objects, tweens
 * and bursts. The constructor makes the board first and then hangs the bars and bursts into it.
 * Each Frame changes the score, sets off a burst when one is due and moves the world on. After
 * Rest, Frame only moves the world.
 */
#include "BusyBoard.h"

#include <fmt/format.h>

#include <array>

#include "assets/Files.h"
#include "canvas/Image.h"
#include "motion/Emitter.h"
#include "motion/Tween.h"
#include "scene/World.h"

namespace bench {

using namespace engine;

namespace {

constexpr int bars = 45, framesBetweenBursts = 12;
constexpr float cell = 116;
constexpr std::array colors{"blue", "green", "pink", "red", "yellow"};

// Counts the object itself too, so a leaf gives 1.
int CountBelow(const Object& object) {
  int count = 1;
  for (auto& child : object.Children()) count += CountBelow(*child);
  return count;
}

}  // namespace

BusyBoard::BusyBoard() : _file(Templates::Parse(*Files::ReadFile(BUSY_BOARD), "BusyBoard.xml")) {
  _board = Object::Make(&_file.children[0]);
  _score = _board->Child("top/score")->Get<Label>();
  // The template's second child holds the bar first and the burst second; both are found by
  // position.
  for (int i = 0; i < bars; ++i) AddBar(i, *_board->Child("board/bars"));
  for (Object*& burst : _bursts)
    burst = Object::Make(&_file.children[1].children[1], _board->Child("board/bursts"));
}

void BusyBoard::AddBar(int number, Object& into) {
  Object& bar = *Object::Make(&_file.children[1].children[0], &into);
  int length = number % 3 + 1;
  bar.SetSize({cell * static_cast<float>(length), cell});
  bar.Child("picture")->Get<Image>()->SetSprite(fmt::format("block/{}-{}", colors[number % 5], length));
  Vec2 at{static_cast<float>(number % 5) * cell * 1.4f, static_cast<float>(number / 5) * cell};
  // Moves the origin from the lower left corner to the middle: 464 is four cells, 580 is five.
  bar.SetPosition(at - Vec2{464, 580});
  Start(Tween::MoveX(bar, 40, 0.5f).By().Endless().ThereAndBack());
}

void BusyBoard::Frame() {
  if (!_rests) {
    _score->Say(fmt::format("{},{:03}", _frame / 10, _frame * 7 % 1000));
    if (_frame % framesBetweenBursts == 0) {
      // The five take turns, so each has 60 frames before it is used again.
      Object& burst = *_bursts[static_cast<size_t>(_frame / framesBetweenBursts) % _bursts.size()];
      burst.SetPosition({0, static_cast<float>(_frame % 5) * 2 * cell - 464});
      // Nothing else hides a burst, so without this Show would meet one that is already shown.
      burst.Hide();
      burst.Show();
    }
  }
  ++_frame;
  World::Frame(World::longestFrame);
}

void BusyBoard::Rest() {
  Tweens::Reset();
  _rests = true;
  for (int i = 0; i < 120; ++i) Frame();  // until the last pearl has burst
}

int BusyBoard::Nodes() const {
  // Both holders are taken off along with what they hold.
  return CountBelow(*_board) - CountBelow(*_board->Child("board/bars")) -
         CountBelow(*_board->Child("board/bursts"));
}

}  // namespace bench

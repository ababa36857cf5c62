/*
 * Paints a fixed board scene straight through the painter, without any scene objects. The
 * constructor lays out the unchanging texts once, and Paint then puts the layers down from back to
 * front: background, top, board, bars, tools and finally the texts. The bars either stand still or
 * move as a function of the seconds passed in, so the same time gives the same picture. Only the
 * score's layout is kept from one Paint to the next, and it is renewed when the number changes.
 */
#include "BoardPicture.h"

#include <fmt/format.h>

#include <array>
#include <cmath>

namespace bench {

using namespace engine;

namespace {

// The lower left corner of cell (0, 0). Eight cells of 116 make 928, which leaves 76 on either
// side of a width of 1080.
constexpr Vec2 Board{76, 428};
constexpr float Cell = 116;
constexpr Color Ink{0.09f, 0.224f, 0.361f};
constexpr Color DeepInk{0.051f, 0.165f, 0.286f};
constexpr std::array Colors{"blue", "green", "pink", "red", "yellow"};

// Fractions of a cell are fine: (2, 5.5) gives x = 76 + 232 = 308 and y = 428 + 638 = 1066.
Vec2 AtCell(float column, float row) { return Board + Vec2{column, row} * Cell; }

}  // namespace

BoardPicture::BoardPicture(const SpriteSheet& sheet, Fonts& fonts) : _sheet(sheet), _fonts(fonts) {
  TextStyle white{.size = 32};
  // The middles are 388, 624 and 860, the same places where PaintTools puts the badges (x + 84,
  // 284). Move one and the other has to follow.
  for (int tool = 0; tool < 3; ++tool) {
    AddLabel(std::array{"2", "1", "3"}[tool], {388 + 236 * static_cast<float>(tool), 284}, white);
  }
  AddLabel("128,450", {556, 1836}, {.size = 38, .top = Ink, .bottom = Ink});
  AddLabel("2:45", {150, 1609}, {.size = 29});
  Color honey{1, 0.886f, 0.478f};
  AddLabel("+240", {600, 1075},
           {.size = 64, .top = honey, .bottom = honey, .outline = 6, .outlineColor = DeepInk});
  AddLabel(
      "Lovely!", {540, 1365},
      {.size = 156, .bottom = {1, 0.878f, 0.541f}, .outline = 10.9f, .outlineColor = DeepInk, .lip = 9.4f});
  AddLabel("Combo ×3", {540, 1236},
           {.size = 70,
            .bottom = {0.66f, 0.96f, 0.875f},
            .outline = 6,
            .outlineColor = DeepInk,
            .lip = 4.2f,
            .lipColor = {0.047f, 0.4f, 0.29f}});
}

void BoardPicture::Paint(Painter& painter, double seconds, bool busy) {
  Show(painter, "background/lagoon", {-260, -240});
  // A busy score grows by 6000 a second, about 100 in a sixtieth, so nearly every busy frame needs
  // a new layout. The quiet score is laid out once.
  PaintTop(painter, busy ? static_cast<int>(seconds * 6000) : 12480);
  PaintBoard(painter);
  if (busy) {
    PaintMovingBars(painter, seconds);
    PaintPearls(painter, seconds);
  } else {
    PaintQuietBars(painter);
  }
  PaintTools(painter);
  // Last, because the numbers and words lie on top of the badges, pills and bars painted before.
  for (const Label& label : _labels) painter.Text(Transform::Of(label.at, 0, {1, 1}), label.lines, {});
}

void BoardPicture::PaintTop(Painter& painter, int score) {
  for (float x : {68.0f, 916.0f}) Show(painter, "ui/button-ivory-small", {x, 1770});
  ShowCentred(painter, "icon/gear", {116, 1833}, 0.94f, Ink);
  ShowCentred(painter, "icon/replay", {964, 1833}, 0.88f, Ink);
  Show(painter, "ui/pill-score", {398, 1798}, {284, 72});
  ShowCentred(painter, "crown/best", {412, 1840});
  // _score starts at -1, which Paint does not pass in for times from zero on, so the first call
  // makes the layout.
  if (score != _score) {
    _score = score;
    TextStyle style{.size = 136, .smallest = 60, .top = Ink, .bottom = Ink};
    // The rest is padded to three digits: 12480 becomes "12,480", and 7 would become "0,007".
    _scoreLines = _fonts.Layout(fmt::format("{},{:03}", score / 1000, score % 1000), style, {460, 170});
  }
  painter.Text(Transform::Of({540, 1716}, 0, {1, 1}), _scoreLines, {});
}

void BoardPicture::PaintBoard(Painter& painter) {
  Show(painter, "board/frame", Board + Vec2{-22, -118}, {972, 1300});
  Show(painter, "board/well", Board + Vec2{-6, -6}, {940, 1172});
  Show(painter, "board/light-shafts", Board + Vec2{36, 448}, {880, 720});
  for (float column : {1.0f, 3.0f, 5.0f, 7.0f})
    Show(painter, "board/column-light", AtCell(column, 0), {Cell, 1160});
  Show(painter, "board/ready-trough", Board + Vec2{-6, -76}, {940, 60});
  Show(painter, "board/tide-line", Board + Vec2{20, 1038});
  struct Ready {
    const char* name;
    float column, length;
  };
  for (auto [name, column, length] :
       {Ready{"ready/yellow", 0, 2}, {"ready/blue", 2, 1}, {"ready/green", 4, 3}, {"ready/red", 7, 1}}) {
    // Three units stay free at both ends, so neighbours are 6 apart. The green one, column 4 and
    // length 3, starts at 76 + 467 = 543 and is 342 wide.
    Show(painter, name, Board + Vec2{column * Cell + 3, -69}, {length * Cell - 6, 44});
  }
  ShowCentred(painter, "chest/closed", {150, 1664});
  Show(painter, "ui/pill-time", {89, 1586}, {122, 47});
}

void BoardPicture::PaintQuietBars(Painter& painter) {
  ShowCentred(painter, "kip/cheer", {880, 1688}, 0.6f);
  struct Bar {
    const char* name;
    float column, row;
  };
  // The order matters where places are shared: the ice comes after block/red-2 at (4, 2) and so
  // covers it.
  constexpr Bar Bars[] = {{"block/red-3", 0, 0},        {"block/stone-2", 3, 0},  {"block/blue-2", 6, 0},
                          {"block/green-2", 0, 1},      {"block/pink-3", 3, 1},   {"block/yellow-1", 7, 1},
                          {"block/blue-4", 0, 2},       {"block/red-2", 4, 2},    {"block/ice-2-2", 4, 2},
                          {"block/pink-1", 7, 2},       {"block/yellow-3", 1, 4}, {"block/green-2", 5, 4},
                          {"block/pink-clear-2", 1, 5}, {"block/rainbow-1", 6, 5}};
  for (auto [name, column, row] : Bars) Show(painter, name, AtCell(column, row));
  ShowCentred(painter, "item/dish", AtCell(2, 5.5f));
  ShowCentred(painter, "item/gem-1", AtCell(2, 5.5f), 0.42f);
}

void BoardPicture::PaintMovingBars(Painter& painter, double seconds) {
  // Nine rows of five. Number 7 is "block/pink-2" in row 1 at column 2 * 1.4 = 2.8, and sways up
  // to 20 units to either side. Adding i inside the sine keeps the bars out of step.
  for (int i = 0; i < 45; ++i) {
    int length = i % 3 + 1;
    float drift = std::sin(static_cast<float>(seconds) * 3 + static_cast<float>(i)) * 20;
    Vec2 at = AtCell(static_cast<float>(i % 5) * 1.4f, static_cast<float>(i / 5)) + Vec2{drift, 0};
    Show(painter, fmt::format("block/{}-{}", Colors[i % 5], length), at);
  }
}

void BoardPicture::PaintPearls(Painter& painter, double seconds) {
  constexpr int PerBurst = 24;
  constexpr float Life = 0.8f;
  const Sprite* pearl = _sheet.Find("fx/pearl");
  const Sprite* spark = _sheet.Find("fx/spark");
  for (int burst = 0; burst < 5; ++burst) {
    // Each burst starts anew every second, 0.2 s apart from the next. As pearls live for 0.8 s,
    // four of the five bursts show at a time.
    float age = static_cast<float>(std::fmod(seconds + burst * 0.2, 1.0));
    for (int i = 0; i < PerBurst && age < Life; ++i) {
      // 7 and 24 share no factor, so the 24 pearls get 24 different places from 0 to 23/24, in a
      // mixed order. For i = 5 this is 35 % 24 = 11, or 0.46 of the board's width. The same number
      // also makes a pearl larger and faster.
      float side = static_cast<float>(i * 7 % PerBurst) / PerBurst;
      Vec2 at = AtCell(side * 8, static_cast<float>(burst * 2) + 1) + Vec2{0, age * (120 + 130 * side)};
      // Shrinks to half its size over its life, while the alpha below falls to zero.
      float size = (14 + 34 * side) * (1 - age / Life * 0.5f);
      painter.Picture(Transform::Of(at, age * 90, {1, 1}), {Vec2{size, size} * -0.5f, {size, size}},
                      i % 2 ? *pearl : *spark, Color{}.WithAlpha(1 - age / Life),
                      i % 2 ? Blend::Normal : Blend::Additive);
    }
  }
}

void BoardPicture::PaintTools(Painter& painter) {
  constexpr std::array Tools{"tool/bomb", "tool/hammer", "tool/shuffle"};
  for (int i = 0; i < 3; ++i) {
    float x = 304 + 236 * static_cast<float>(i);
    Show(painter, "ui/button-ivory", {x - 98, 154}, {196, 142});
    ShowCentred(painter, Tools[i], {x, 236}, 0.8f);
    ShowCentred(painter, "ui/badge", {x + 84, 284});
  }
}

// A size without a positive width means the sprite's own size. A name that the sheet does not have
// paints nothing.
void BoardPicture::Show(Painter& painter, std::string_view name, Vec2 corner, Vec2 size, Color tint) {
  const Sprite* sprite = _sheet.Find(name);
  if (sprite) painter.Picture({}, {corner, size.x > 0 ? size : sprite->size}, *sprite, tint);
}

void BoardPicture::ShowCentred(Painter& painter, std::string_view name, Vec2 middle, float scale,
                               Color tint) {
  const Sprite* sprite = _sheet.Find(name);
  if (!sprite) return;
  // The rectangle lies around the origin, so scaling keeps the middle in place.
  painter.Picture(Transform::Of(middle, 0, {scale, scale}), {sprite->size * -0.5f, sprite->size}, *sprite,
                  tint);
}

void BoardPicture::AddLabel(std::string_view text, Vec2 middle, const TextStyle& style) {
  _labels.push_back({middle, _fonts.Layout(text, style, {})});
}

}  // namespace bench

#pragma once
#include <vector>

#include "assets/SpriteSheet.h"
#include "draw/Painter.h"
#include "fonts/Fonts.h"

namespace bench {

// The board in the middle of a lively round, painted straight onto the canvas: every bar on its way, buttons,
// texts, a celebration and the pearls of cleared rows. A measure for the painter, and a picture to put beside
// the mock-up.
class BoardPicture {
 public:
  BoardPicture(const engine::SpriteSheet& sheet, engine::Fonts& fonts);
  // `busy` draws 45 moving bars and the pearls of five bursts a second in place of the mock-up's quiet
  // moment.
  void Paint(engine::Painter& painter, double seconds, bool busy);

 private:
  struct Label {
    engine::Vec2 at;
    engine::TextLines lines;
  };
  // Places are those of the pictures' own lower left corners, in canvas units.
  void Show(engine::Painter& painter, std::string_view name, engine::Vec2 corner, engine::Vec2 size = {},
            engine::Color tint = {});
  void ShowCentred(engine::Painter& painter, std::string_view name, engine::Vec2 middle, float scale = 1,
                   engine::Color tint = {});
  void AddLabel(std::string_view text, engine::Vec2 middle, const engine::TextStyle& style);
  void PaintTop(engine::Painter& painter, int score);
  void PaintBoard(engine::Painter& painter);
  void PaintQuietBars(engine::Painter& painter);
  void PaintMovingBars(engine::Painter& painter, double seconds);
  void PaintPearls(engine::Painter& painter, double seconds);
  void PaintTools(engine::Painter& painter);

  const engine::SpriteSheet& _sheet;
  engine::Fonts& _fonts;
  std::vector<Label> _labels;
  int _score = -1;
  engine::TextLines _scoreLines;
};

}  // namespace bench

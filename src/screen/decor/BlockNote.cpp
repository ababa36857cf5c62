#include "screen/decor/BlockNote.h"

#include <cmath>

#include "scene/Object.h"

namespace game {

using namespace engine;

namespace {
constexpr Vec2 frameMargin{10, 10};
constexpr float lowestAbove = -100;  // a block below this has its note above it
}  // namespace

void BlockNote::UpdateTip(const Object& block) {
  if (!iceFrame || !arrow || !tip) return;
  Vec2 middle = block.Position() + block.Size() / 2;
  iceFrame->SetSize(block.Size() + frameMargin);
  iceFrame->SetPosition(middle);
  if (mask) mask->Light({block.Position(), block.Size()});

  bool isLow = middle.y < lowestAbove;
  Vec2 scale = arrow->place.scale;
  float arrowY = arrow->Position().y, tipY = std::abs(tip->Position().y);
  arrow->place.scale = {middle.x < 0 ? -scale.x : scale.x, isLow ? -scale.y : scale.y};
  arrow->SetPosition({0, isLow ? -arrowY : arrowY});
  tip->SetPosition({0, isLow ? middle.y + tipY : middle.y - tipY});
}

void BlockNote::UpdateText(std::string_view words) {
  if (text) text->SayWords(words);
}

bool BlockNote::Operate(std::string_view operation, std::string_view) {
  if (operation != "close") return false;
  OnMaskClk();
  return true;
}

void BlockNote::OnMaskClk() {
  _closed.Done();
  Owner().Destroy();
}

}  // namespace game

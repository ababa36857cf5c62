/*
 * Draws the coming row anew whenever the board announces it, with bars that go back to a pool
 * before the next row takes them.
 */
#include "minigames/depth/NextGlass.h"

#include <algorithm>

#include "buses/MessageQueue.h"
#include "canvas/Image.h"

namespace game {

using namespace engine;

namespace {

constexpr float cell = 116, gap = 6;

}  // namespace

void NextGlass::Started() {
  MessageQueue::SubscribeAlone<Row>(BlocksMessage::ReadyBlocks, {this, &NextGlass::Show}, &Owner());
}

void NextGlass::Show(const Row& row) {
  for (auto& bar : _shown) _bars.Put(bar.Get());
  _shown.clear();
  for (const Block& block : row) {
    // Half the gap stays free on either side: a block at 2 with length 3 starts at 235, is 342
    // wide and gets the third picture.
    Object* bar = _bars.Take(Owner(), {static_cast<float>(block.pos) * cell + gap / 2, 0});
    if (!bar) return;
    auto model = static_cast<size_t>(std::clamp(block.length, 1, 4)) - 1;
    bar->SetSize({static_cast<float>(block.length) * cell - gap, bar->Size().y});
    if (auto image = bar->Get<Image>(); image && model < pictures.size()) image->SetSprite(pictures[model]);
    _shown.emplace_back(bar);
  }
}

}  // namespace game

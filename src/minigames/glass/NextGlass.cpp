#include "minigames/glass/NextGlass.h"

#include <algorithm>

#include "buses/MessageQueue.h"
#include "depth/Model.h"

namespace game {

using namespace engine;

void NextGlass::Started() {
  MessageQueue::SubscribeAlone<Row>(BlocksMessage::ReadyBlocks, {this, &NextGlass::Show}, &Owner());
}

void NextGlass::Show(const Row& row) {
  for (auto& bar : _shown) _bars.Put(bar.Get());
  _shown.clear();
  for (const Block& block : row) {
    auto length = static_cast<float>(block.length);
    Object* bar = _bars.Take(Owner(), {static_cast<float>(block.pos) + length / 2, 0});
    if (!bar) return;
    auto kind = static_cast<size_t>(std::clamp(block.length, 1, 4)) - 1;
    bar->SetSize({length, bar->Size().y});
    if (auto glass = bar->Get<Model>(); glass && kind < colors.size()) glass->color = colors[kind];
    _shown.emplace_back(bar);
  }
}

}  // namespace game

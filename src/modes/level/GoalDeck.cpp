#include "modes/level/GoalDeck.h"

#include <algorithm>

#include "base/Random.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {
constexpr size_t cardsOfEach = 8;
}

SpecialKind GoalDeck::Draw(const LevelGoal::Items& items, const std::function<bool(SpecialKind)>& isNeeded) {
  if (std::ranges::none_of(items, [&](auto& item) { return isNeeded(item.first); }))
    return SpecialKind::Plain;
  for (;;) {
    if (_cards.empty())
      for (auto& [kind, count] : items) _cards.insert(_cards.end(), cardsOfEach, kind);
    SpecialKind& drawn = engine::Random::Shared().Pick(_cards);
    SpecialKind kind = std::exchange(drawn, _cards.back());
    _cards.pop_back();
    if (isNeeded(kind)) return kind;
  }
}

}  // namespace game

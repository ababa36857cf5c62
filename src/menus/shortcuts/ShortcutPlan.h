#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// Where a sign in the main game may lead: to today's puzzle, to the journey, to what a download has brought,
// or to the mini games.
enum class ShortcutKind { Daily, Journey, Arrival, MiniGames };
std::string_view NameOf(ShortcutKind kind);  // in the configuration and the store
// How often each kind may still be shown today, in the order in which they take turns.
using ShortcutQuotas = std::vector<std::pair<ShortcutKind, int>>;

// Which signs there are, after how many rounds, and how often a day.
struct ShortcutPlan {
  bool isOn = false;
  int roundsBetween = 3;
  std::vector<std::string> kinds;
  std::vector<int> timesADay;
  Fields(isOn, roundsBetween, kinds, timesADay)

  ShortcutQuotas TakeToday() const;  // what is left; the first one on a day begins it
  static void Store(const ShortcutQuotas& quotas);
  static ShortcutPlan Read(const Topic& topic);
};
inline RemoteRecord<ShortcutPlan> shortcutPlan{"jrypr-1anc2nuzr"};

}  // namespace game

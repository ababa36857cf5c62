#include "state/records/RoundStatus.h"

#include <algorithm>

#include "state/ManagerLocalData.h"

namespace game {

namespace {

constexpr std::string_view key = "GAME_STATUS";

}  // namespace

RoundStatus RoundStatus::Load() {
  return ManagerLocalData::GetTableData<RoundStatus>(key).value_or(RoundStatus{});
}
void RoundStatus::Store() const { ManagerLocalData::SetTableData(key, *this); }

void SlideStreaks::AddSlide(bool didIt) {
  if (!didIt) {
    running = length = 0;
    return;
  }
  if (running > 0) {
    if (running == 1) ++count;
    ++length;
    longest = std::max(longest, length);
    ++prolonging;
  }
  ++running;
}

}  // namespace game

#include "modes/minigames/MiniGameUnlocks.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <string>

#include "app/Tools.h"
#include "app/tools/NumberText.h"
#include "modes/minigames/MiniGamePlan.h"
#include "state/ManagerLocalData.h"
#include "state/MiniGameFacts.h"
#include "state/player/MiniGameProgress.h"

namespace game {

namespace {

constexpr std::string_view statusKey = "mini_game_status";

const MiniGamePlan::Unlocks& Rules() { return MiniGamePlan::Now().unlocks; }

// The first three numbers are given; from there on each is so many times the one before.
int NumberAt(const std::vector<int>& given, std::string_view ratioText, int place) {
  constexpr int last = 2;
  if (place < 0) return 0;
  if (place <= last) {
    auto index = static_cast<size_t>(place);
    return index < given.size() ? given[index] : 0;
  }
  if (given.size() <= last) return 0;
  auto number = static_cast<float>(given[last]);
  float ratio = Tools::ParseFloat(ratioText);
  if (ratio < 1) ratio = number / static_cast<float>(given[last - 1]);
  number *= std::pow(ratio, static_cast<float>(place - last));
  // Without an end the game is open from the start.
  return std::isfinite(number) ? NumberText::CutOff<int>(number) : std::numeric_limits<int>::min();
}

}  // namespace

bool MiniGameUnlocks::AreOn() { return MiniGamePlan::Now().state != "off"; }

MiniGameUnlocks::Unit MiniGameUnlocks::CountedIn() {
  const std::string& unit = Rules().unit;
  if (unit == "total_lines") return Unit::Rows;
  return unit == "cyclic_lines" ? Unit::RowsSinceLast : Unit::Score;
}

int MiniGameUnlocks::Counted() {
  Unit unit = CountedIn();
  if (unit == Unit::Score) return 0;
  return unit == Unit::Rows ? MiniGameProgress::Rows() : MiniGameProgress::RowsSinceUnlock();
}

int MiniGameUnlocks::NoticeNumber(int place) { return NumberAt(Rules().notices, Rules().noticeRatio, place); }
int MiniGameUnlocks::UnlockNumber(int place) { return NumberAt(Rules().unlocks, Rules().unlockRatio, place); }

MiniGameStatus MiniGameUnlocks::StatusOf(MiniGameType game) {
  return static_cast<MiniGameStatus>(ManagerLocalData::GetIntData(KeyOf(statusKey, game)));
}
void MiniGameUnlocks::SetStatus(MiniGameType game, MiniGameStatus status) {
  ManagerLocalData::SetInt(KeyOf(statusKey, game), static_cast<int>(status));
  ManagerLocalData::SaveData();  // whoever has seen that a game is open isn't told it once more
}

int MiniGameUnlocks::UnlockedCount() {
  return static_cast<int>(std::ranges::count_if(everyMiniGame, &MiniGameUnlocks::IsUnlocked));
}
bool MiniGameUnlocks::IsAny(MiniGameStatus status) {
  return std::ranges::count(everyMiniGame, status, &MiniGameUnlocks::StatusOf) > 0;
}

int MiniGameUnlocks::FirstLocked() const {
  auto found = std::ranges::find_if_not(_order.All(), &MiniGameUnlocks::IsUnlocked);
  return found == _order.All().end() ? -1 : static_cast<int>(found - _order.All().begin());
}

std::vector<MiniGameType> MiniGameUnlocks::Due(int score) const {
  std::vector<MiniGameType> due;
  if (!AreOn()) return due;
  Unit unit = CountedIn();
  int reached = unit == Unit::Score ? score : Counted();
  for (MiniGameType game : _order.All()) {
    if (IsUnlocked(game) || std::ranges::count(due, game) > 0) continue;
    bool isReached = reached >= UnlockNumber(_order.PlaceOf(game));
    if (isReached) due.push_back(game);
    if (unit == Unit::RowsSinceLast || (unit == Unit::Score && isReached)) break;
  }
  return due;
}

std::optional<int> MiniGameUnlocks::Next(int rows, int score) const {
  if (UnlockedCount() == 0) return 0;
  Unit unit = CountedIn();
  int reached = unit == Unit::Score ? score : rows;
  for (MiniGameType game : _order.All()) {
    if (IsUnlocked(game)) continue;
    int place = _order.PlaceOf(game);
    if (NoticeNumber(place) <= reached) return place;
    if (unit == Unit::RowsSinceLast) break;  // they lead to no other game
  }
  return {};
}

}  // namespace game

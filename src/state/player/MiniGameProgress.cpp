#include "state/player/MiniGameProgress.h"

#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr Stored<int> ever{"total_eliminate_lines", Belongs::ToMainGame},
    sinceLast{"cycle_total_eliminate_lines", Belongs::ToMainGame};
constexpr Stored<std::string> countedIn{"minigame_unlock_model"};

}  // namespace

void MiniGameProgress::AddClearedRows(int rows) {
  ever.Add(rows);
  sinceLast.Add(rows);
}

int MiniGameProgress::Rows() { return ever.Get(); }
int MiniGameProgress::RowsSinceUnlock() { return sinceLast.Get(); }
void MiniGameProgress::GameUnlocked() { sinceLast.Set(0); }

void MiniGameProgress::CountIn(std::string_view unit) {
  if (countedIn.Get() == unit) return;
  sinceLast.Set(0);
  countedIn.Set(std::string(unit));
  ManagerLocalData::SaveData();
}

}  // namespace game

#include "state/player/MiniGameProgress.h"

#include "state/store/LifeTotal.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr LifeTotal ever{"total_eliminate_lines"}, sinceLast{"cycle_total_eliminate_lines"};
constexpr Stored<std::string> countedIn{"minigame_unlock_model"};

}  // namespace

void MiniGameProgress::AddClearedRows(int rows) {
  ever.Add(rows);
  sinceLast.Add(rows);
}

int MiniGameProgress::Rows() { return ever.Get(); }
int MiniGameProgress::RowsSinceUnlock() { return sinceLast.Get(); }
void MiniGameProgress::GameUnlocked() { sinceLast.BeginAnew(); }

void MiniGameProgress::CountIn(std::string_view unit) {
  if (countedIn.Get() == unit) return;
  sinceLast.BeginAnew();
  countedIn.Set(std::string(unit));
  ManagerLocalData::SaveData();
}

}  // namespace game

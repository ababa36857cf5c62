#include "state/player/MiniGameProgress.h"

#include "state/ManagerLocalData.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr std::string_view everKey = "total_eliminate_lines", sinceLastKey = "cycle_total_eliminate_lines",
                           unitKey = "minigame_unlock_model";

}  // namespace

void MiniGameProgress::AddClearedRows(int rows) {
  for (std::string_view key : {everKey, sinceLastKey})
    ManagerLocalData::SetIntData(key, CountOn(ManagerLocalData::GetIntData(key), rows));
}

int MiniGameProgress::Rows() { return ManagerLocalData::GetIntData(everKey); }
int MiniGameProgress::RowsSinceUnlock() { return ManagerLocalData::GetIntData(sinceLastKey); }
void MiniGameProgress::GameUnlocked() { ManagerLocalData::SetIntData(sinceLastKey, 0); }

void MiniGameProgress::CountIn(std::string_view unit) {
  if (ManagerLocalData::GetStringData(unitKey) == unit) return;
  ManagerLocalData::SetInt(sinceLastKey, 0);
  ManagerLocalData::SetStringData(unitKey, unit);
  ManagerLocalData::SaveData();
}

}  // namespace game

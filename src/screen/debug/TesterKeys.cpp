#include "screen/debug/TesterKeys.h"

#include "host/PlatformBridge.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"

namespace game {

bool TesterKeys::Operate(std::string_view operation, std::string_view) {
  constexpr int highScore = 100'000;
  bool deletes = operation == "delAllData";
  if (!deletes && operation != "addScore") return false;
  if (!PlatformBridge::isDebug()) return true;
  if (deletes) {
    ManagerLocalData::DeleteAll();
    ManagerLocalData::SaveData();
  } else {
    PlayerProfile::SetCurScore(highScore);
  }
  return true;
}

}  // namespace game

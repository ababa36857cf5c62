#include "state/player/RecordPlace.h"

#include "base/DateTime.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr std::string_view roundKey = "TOTAL_GAME_TIMES", dayKey = "CUR_GAME_DATE",
                           partKey = "CUR_GAME_OPEN_TIMES", cancelledKey = "cancel_record",
                           dayForm = "yyyy_MM_dd";

}  // namespace

void RecordPlace::Load() {
  GameGlobals::TotalGameTimes = ManagerLocalData::GetIntData(roundKey);
  GameGlobals::CurGameOpenTimes = ManagerLocalData::GetIntData(partKey);
}

void RecordPlace::BeginRound() {
  ManagerLocalData::SetIntData(cancelledKey, 0);
  ManagerLocalData::SetInt(roundKey, GameGlobals::TotalGameTimes = CountOn(GameGlobals::TotalGameTimes));
  ManagerLocalData::SetStringData(dayKey, engine::DateTime::Now().ToString(dayForm));
  ManagerLocalData::SetInt(partKey, GameGlobals::CurGameOpenTimes = 0);
}
void RecordPlace::BeginPart() {
  ManagerLocalData::SetInt(partKey, GameGlobals::CurGameOpenTimes = CountOn(GameGlobals::CurGameOpenTimes));
}

// The day names a folder, which is written and deleted: a damaged one must not lead elsewhere.
std::string RecordPlace::RoundDay() {
  auto day = engine::DateTime::Parse(ManagerLocalData::GetStringData(dayKey), dayForm);
  return day.value_or(engine::DateTime::Today()).ToString(dayForm);
}

bool RecordPlace::IsCancelled() { return ManagerLocalData::GetIntData(cancelledKey) == 1; }
void RecordPlace::Cancel() { ManagerLocalData::SetIntData(cancelledKey, 1); }

}  // namespace game

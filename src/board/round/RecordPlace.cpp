#include "board/round/RecordPlace.h"

#include "base/DateTime.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr Stored<int> round{"TOTAL_GAME_TIMES"}, part{"CUR_GAME_OPEN_TIMES"},
    cancelled{"cancel_record", Belongs::ToMainGame};
constexpr Stored<std::string> day{"CUR_GAME_DATE"};
constexpr std::string_view dayForm = "yyyy_MM_dd";

}  // namespace

void RecordPlace::BeginRound() {
  cancelled.Set(0);
  round.Add();
  day.Set(engine::DateTime::Now().ToString(dayForm));
  part.Set(0);
}
void RecordPlace::BeginPart() { part.Add(); }
int RecordPlace::RoundNumber() { return round.Get(); }
int RecordPlace::PartNumber() { return part.Get(); }

// The day names a folder, which is written and deleted: a damaged one must not lead elsewhere.
std::string RecordPlace::RoundDay() {
  auto begun = engine::DateTime::Parse(day.Get(), dayForm);
  return begun.value_or(engine::DateTime::Today()).ToString(dayForm);
}

bool RecordPlace::IsCancelled() { return cancelled.Get() == 1; }
void RecordPlace::Cancel() { cancelled.Set(1); }

}  // namespace game

/*
 * Hands out the ids known so far and has empty ones fetched by main-thread tasks, which store them
 * in the shared `_ids`. A flag for each id keeps a second task from being queued while one is
 * pending.
 */
#include "adevents/facts/AttributionUtils.h"

#include "base/Failure.h"
#include "tasks/MainThreadTask.h"

namespace adevents {

AttributionUtils::Ids AttributionUtils::GetIds() {
  Ids ids = _ids.Get();
  if (ids.customerId.empty()) LoadCustomerId();
  if (ids.appsflyerId.empty()) LoadAppsflyerId();
  return ids;
}

void AttributionUtils::LoadCustomerId() {
  if (_isLoadingCustomerId.exchange(true)) return;
  game::MainThreadTask::AddTask([this] {
    engine::Guarded([this] {
      Phone::Id id = _settings.phone.Get()->CustomerId();
      if (id.error != Phone::IdError::None) return;
      _ids.Change([&](Ids& ids) { ids.customerId = id.value, ids.customerIdType = id.kind; });
    });
    // Lowered also when the phone had no id yet, since the return above leaves just the inner
    // lambda; the next GetIds can ask again.
    _isLoadingCustomerId = false;
  });
}

void AttributionUtils::LoadAppsflyerId() {
  if (_isLoadingAppsflyerId.exchange(true)) return;
  game::MainThreadTask::AddTask([this] {
    engine::Guarded([this] {
      std::string id = _settings.phone.Get()->AppsFlyerId();
      _ids.Change([&](Ids& ids) { ids.appsflyerId = id; });
    });
    _isLoadingAppsflyerId = false;
  });
}

}  // namespace adevents

#include "modes/RemoteSwitch.h"

#include "state/neighbours/Reports.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

struct LastAnswer {
  std::string now;
  int changes = 0;  // since the first one
  Fields(As(now, "switchString"), As(changes, "changeCount"))
};

}  // namespace

void NoteSwitch(std::string_view key, std::string_view event, const std::string& now) {
  Stored<LastAnswer> last(key);
  if (!last.IsStored()) return last.Set({now});
  LastAnswer answer = last.Get();
  if (answer.now == now) return;
  answer = {now, answer.changes + 1};
  last.Set(answer);
  Reports::Get().Event(event, engine::Json::Object({{"StateChangeTo", now}, {"Index", answer.changes}}));
}

}  // namespace game

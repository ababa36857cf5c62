#include "host/AdVisit.h"

#include <utility>

#include "app/Lasting.h"

namespace game {

namespace {

struct Visit {
  int64_t clicked = 0, returned = 0;  // 0: hasn't
};

}  // namespace

void AdVisit::Begin(int64_t clicked) { Lasting<Visit>() = {.clicked = clicked}; }

void AdVisit::End(int64_t returned) {
  Visit& visit = Lasting<Visit>();
  if (visit.clicked != 0 && visit.returned == 0 && visit.clicked < returned) visit.returned = returned;
}

std::optional<int64_t> AdVisit::Take() {
  Visit visit = std::exchange(Lasting<Visit>(), {});
  if (visit.returned == 0) return {};
  return visit.returned - visit.clicked;
}

}  // namespace game

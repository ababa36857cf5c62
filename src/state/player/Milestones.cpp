#include "state/player/Milestones.h"

#include "app/Lasting.h"

namespace game {

namespace {

// A day may begin, and count as one, before the player's profile is read: they come with their first use.
struct Reported {
  StoredTable<AFData> life{"AF"};
  StoredTable<TopRev> day{"TOP_REV"};
};

}  // namespace

StoredTable<AFData>& Milestones::OfLife() { return Lasting<Reported>().life; }
StoredTable<TopRev>& Milestones::OfDay() { return Lasting<Reported>().day; }
void Milestones::BeginDay() {
  OfDay().Get() = {};
  OfDay().StoreAlways();
}

}  // namespace game

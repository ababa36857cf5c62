#include "state/store/LifeTotal.h"

#include <map>
#include <utility>

#include "app/Lasting.h"
#include "state/ModeOfPlay.h"

namespace game {

namespace {

struct Added {
  std::map<std::string_view, int> since;  // the last save, by key
};
std::map<std::string_view, int>& Since() { return Lasting<Added>().since; }

Stored<int> Kept(std::string_view key) { return Stored<int>(key, Belongs::ToMainGame); }

}  // namespace

int LifeTotal::Get() const {
  auto added = Since().find(_key);
  return CountOn(Kept(_key).Get(), added == Since().end() ? 0 : added->second);
}

void LifeTotal::Add(int more) const {
  int& added = Since()[_key];
  added = CountOn(added, more);
  if (!ModeOfPlay::Current().KeepsRound()) Store();  // nobody comes back to this board
}

void LifeTotal::BeginAnew() const {
  Since().erase(_key);
  Kept(_key).Set(0);
}

void LifeTotal::Store() {
  if (!ModeOfPlay::Current().KeepsNumbers()) return;  // the main game does it later
  for (auto [key, more] : std::exchange(Since(), {})) Kept(key).Add(more);
}

void LifeTotal::TakeBack() { Since().clear(); }

}  // namespace game

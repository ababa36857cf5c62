#include "modes/journey/JourneyHardness.h"

#include <algorithm>

#include "modes/journey/HardnessPlan.h"

namespace game {

namespace {

int LastPlace(const std::vector<int>& list) { return static_cast<int>(list.size()) - 1; }
bool HasPlace(const std::vector<int>& list, int place) { return place >= 0 && place <= LastPlace(list); }

int OfPlaceOnMap(int level, int levelCount) {
  const std::vector<int>& levels = mapHardness->Of(levelCount);
  return HasPlace(levels, level - 1) ? levels[static_cast<size_t>(level) - 1] : 0;
}

}  // namespace

void JourneyHardness::Load() {
  for (StoredValue<int>* value : {&_attempt, &_losses, &_wins, &_easier, &_harder}) value->Load();
}

int JourneyHardness::Next(int level, int levelCount, bool isNewLevel, bool isReplay) {
  _last = {.attempt = OfAttempt(level, levelCount, isNewLevel, isReplay),
           .place = OfPlaceOnMap(level, levelCount),
           .streak = OfStreak(isNewLevel, isReplay)};
  return _last.Sum();
}

int JourneyHardness::OfAttempt(int level, int levelCount, bool isNewLevel, bool isReplay) {
  int attempt = _attempt;
  if (isNewLevel) {
    attempt = 0;
    _attempts.Get() = attemptHardness->Of(level, levelCount);
    _attempts.StoreAlways();
  }
  if (isReplay) ++attempt;
  const std::vector<int>& attempts = _attempts.Get();
  if (!attempts.empty()) attempt = std::clamp(attempt, 0, LastPlace(attempts));
  _attempt.SetAndSave(attempt);
  return attempts.empty() ? 0 : attempts[static_cast<size_t>(attempt)];
}

int JourneyHardness::OfStreak(bool isNewLevel, bool isReplay) {
  const auto& [losses, easier] = mapHardness->streaks.losses;
  if (_losses >= losses && !easier.empty()) {
    if (!HasPlace(easier, _easier)) _easier.Set(LastPlace(easier));
    int change = easier[static_cast<size_t>(_easier.Get())];
    if (isReplay) _easier.Add(1);
    return change;
  }
  const auto& [wins, harder] = mapHardness->streaks.wins;
  if (_wins < wins || harder.empty()) return 0;
  if (isNewLevel) _harder.Add(1);
  if (!HasPlace(harder, _harder - 1)) _harder.Set(LastPlace(harder) + 1);
  return harder[static_cast<size_t>(_harder.Get()) - 1];
}

void JourneyHardness::Won() {
  _losses.Set(0);
  _easier.Set(0);
  _wins.AddAndSave(1);
}

void JourneyHardness::Lost() {
  _wins.Set(0);
  _harder.Set(0);
  _losses.AddAndSave(1);
}

void JourneyHardness::BeginAnew() {
  for (StoredValue<int>* value : {&_losses, &_wins, &_easier, &_harder}) value->Set(0);
}

}  // namespace game

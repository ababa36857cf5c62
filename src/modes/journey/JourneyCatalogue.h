#pragma once
#include <vector>

#include "base/DateTime.h"
#include "board/content/EventLevels.h"

namespace game {

// All journeys along the coast, in the order in which they open, as the host's configuration lists them. The
// first two follow each other at once; each later one has its days in the calendar, unless the configuration
// lets it begin whenever the last one is over.
class JourneyCatalogue {
 public:
  static constexpr int first = 1, second = 2;

  void Load();  // once
  const JourneyEventItemData* Find(int journey) const;
  // Which journey comes after this one. The same again when there is none; one whose days are over is left
  // out.
  int IdAfter(int journey, bool hasDates) const;
  const JourneyEventItemData* FindAfter(int journey, bool hasDates) const;  // from the calendar only

  // The script for a level that is meant to be so hard.
  int ScriptFor(int hardness) const;

  // A journey's first day; throws when the record names none.
  static engine::DateTime FirstDay(const JourneyEventItemData& journey);
  static engine::DateTime End(const JourneyEventItemData& journey);

 private:
  bool _isLoaded = false;
  std::vector<JourneyEventItemData> _journeys;
  std::vector<JourneyFuuuMappingItem> _scripts;
};

}  // namespace game

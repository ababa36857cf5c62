#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "state/records/AdFacts.h"

namespace game {

// Whose revenue it is. Only that of all ads together adds to the sums: what one kind of them has brought is a
// part of it.
enum class AdRevenueKind { AllAds, Banners, Interstitials, Videos };

// What ads earn, as those hear of it who bring players. Each event of theirs has a sum of its own, which
// grows until it is worth telling in the player's country, and then begins anew. The sums go on after a
// restart.
class AdEarnings {
 public:
  void Paid(float dollars, const AdFacts* ad);  // a single ad has
  void TellRevenue(float dollars, AdRevenueKind kind, const AdFacts* ad);
  static void TellSumOfToday(float dollars);

 private:
  struct Event {
    std::string name;
    std::string_view service;
    float scale, threshold;
    int days;  // after the first one, in which it grows; -1: always
    float sum;
  };
  std::optional<std::vector<Event>> _events;  // read with the first ad that pays

  void Load();
  void Add(const engine::Json& definition, std::string_view service, const engine::Json& stored);
  void Grow(Event& event, float dollars, const AdFacts* ad) const;
  void Store() const;
};

}  // namespace game

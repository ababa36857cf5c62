#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "state/records/AdFacts.h"

namespace game {

// The ladder of ad units of one format: the dearest is asked first.
struct WaterfallConfig {
  std::string StrategyType;
  int BackOffMultiplier = 0;
  int ResetTimer = 0, HighTimer = 0, MidTimer = 0;  // seconds
  std::string HighId1, HighId2, HighId3, MidId1, MidId2, LowId;
};

struct WaterfallHMLId {
  std::vector<std::string> H, M, L;
  Fields(H, M, L)
};

// Ad units for certain loads only.
struct WaterfallPreTimesId {
  std::vector<int> Number;
  std::vector<std::string> H;
  Fields(Number, H)
};

// Which ad units the remote configuration has for this player: by the days since he came, and others for his
// first loads in a session or on a day.
class WaterfallUnits {
 public:
  // Each is loaded by itself. Where the phone's settings list none there is only that one, or none at all.
  static std::vector<std::string> Listed(std::string_view path, std::string_view otherwise = "");

  static bool AreOn();
  static WaterfallConfig Config(AdKind format);
  static WaterfallHMLId OfAge(AdKind format);

  struct First {
    bool isNewPeriod = false;  // loads are counted from 1 again
    std::vector<WaterfallPreTimesId> units;
  };
  static First BeginPeriod(AdKind format);
  // "": the ladder has its turn.
  static std::string UnitFor(const std::vector<WaterfallPreTimesId>& first, int load);
};

}  // namespace game

#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ads/loaders/WaterfallUnits.h"
#include "base/DateTime.h"
#include "state/LogHelper.h"
#include "state/store/DayCounter.h"
#include "state/store/StoredValue.h"

namespace game {

// The ad units of one format, the dearest first: three high rungs, two in the middle, one low. A failure
// leads one rung down. A tier that has nothing to offer is left alone for a while, each time for longer;
// after half a day all that is forgotten.
class Ladder {
 public:
  enum Rung { High1, High2, High3, Mid1, Mid2, Low, None };
  using Units = std::array<std::string_view, 6>;

  struct TierKeys {
    std::string_view name, since, left, failures;
  };
  struct Words {
    AdKind kind;
    std::string_view format;                    // "interstitial"
    std::string_view tag, rungName, firstName;  // in developers' log
    std::string_view loadFinished;              // the event
    std::string_view tierRevenue, rungRevenue;
    TierKeys high, mid;
    std::string_view loadsKey;
    Units units;  // where the configuration has none
  };
  // Who loads and shows what the ladder chooses.
  class Loader {
   public:
    virtual void LoadUnit(const std::string& unit) = 0;
    virtual bool IsUnitReady(const std::string& unit) = 0;
    virtual int64_t LoadMillis() const = 0;  // since the load began

   protected:
    ~Loader() = default;
  };

  Ladder(const Words& words, Loader& loader);
  bool Prepare();  // false when a rung had no unit of its own: then the ladder isn't to be used
  void Load();
  void UpdateTimers();  // before a show
  void Loaded(const AdFacts& ad);
  void LoadFailed(std::string_view why);
  void Closed();  // the next load begins at the top again
  void TellRevenue(std::string_view revenue) const;
  const std::string& Unit() const { return _unit; }

  // To developers.
  template <class... T>
  void Say(fmt::format_string<T...> form, T&&... items) const {
    if (LogHelper::WouldLog()) Write(fmt::format(form, std::forward<T>(items)...));
  }

 private:
  struct Tier {
    explicit Tier(const TierKeys& keys);
    std::string_view name;
    int pause = 0;  // seconds; -1: never asked
    DayCounter since;
    StoredValue<int> left, failures;  // failures of its first rung, in a row
    bool IsOpen() const { return left.Get() == 0 && pause != -1; }
    int64_t Status(int64_t status) const { return pause == -1 ? 3 : status; }
    int64_t Age() const;
    void CountFailure();
  };
  void Ask(const std::string& unit);
  void Step();
  Rung Next() const;
  void Forgive(Tier& tier);
  void Cool(Tier& tier);
  void TellReset(std::string_view why) const;
  void TellLoaded(const AdFacts& ad, int64_t high, int64_t mid, int low) const;
  void TellFailed(std::string_view why, int64_t high, int64_t mid) const;
  void Write(std::string_view what) const;
  std::string_view AskedFor() const { return _isFirstUnit ? _words.firstName : _words.rungName; }

  const Words& _words;
  Loader& _loader;
  std::array<std::string, 6> _units;
  int _multiplier = 2, _resetPause = 0;
  Tier _high, _mid;
  DayCounter _resetSince;                      // both formats have this one in common
  std::optional<engine::DateTime> _resetSeen;  // by this one
  StoredValue<int> _resetLeft, _loads;
  std::vector<WaterfallPreTimesId> _first;
  bool _isFirstUnit = false;  // one of those stands in for the ladder
  std::string _unit;
  Rung _rung = None;
};

}  // namespace game

/*
 * Chooses which unit to ask for next and shuts the high and middle tiers for a growing pause when
 * they disappoint. Prepare comes first, as it fills the units, the pauses and the stored counters.
 * Load then starts a request through the loader, whose answer has to come back as Loaded or
 * LoadFailed; these change the failure counts and pauses that Next reads, together with the
 * current rung, at the following step. Pauses run down only in UpdateTimers, so a tier whose time
 * is over stays shut until that is called.
 */
#include "ads/loaders/Ladder.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "app/tools/NumberText.h"
#include "base/DateTime.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::DateTime;
using engine::Json;

namespace {

constexpr std::string_view topic = "topic-8cgzs57xb";
// Bounds the exponent in Cool to 11 - 1 = 10, so a multiplier of 2 lengthens a pause 1024 times at
// most.
constexpr int mostFailures = 11;

// Seconds that are left of a pause.
int Rest(int left, const std::optional<DateTime>& last) {
  if (!last) return 0;
  // A clock that was set back would give a negative number and lengthen the pause, hence the floor
  // of 0. With 100 seconds left and a last time 30 seconds ago, 70 remain.
  int64_t passed = std::max<int64_t>(0, (DateTime::Now() - *last).ticks / engine::TimeSpan::perSecond);
  return static_cast<int>(std::max<int64_t>(0, left - passed));
}

}  // namespace

Ladder::Tier::Tier(const TierKeys& keys)
    : name(keys.name),
      since(std::string(keys.since), DayCounter::millis),
      left(keys.left),
      failures(keys.failures) {}

int64_t Ladder::Tier::Age() const {
  return since.Last().value_or(DateTime::FromStamp(0)).Stamp() - DateTime::Now().Stamp();
}
void Ladder::Tier::CountFailure() { failures.Set(std::min(failures.Get(), mostFailures) + 1); }

Ladder::Ladder(const Words& words, Loader& loader)
    : _words(words),
      _loader(loader),
      _high(words.high),
      _mid(words.mid),
      _resetSince("reset_time_stamp", DayCounter::millis),
      _resetLeft("reset_timer"),
      _loads(words.loadsKey),
      _unit(words.units[Low]) {}

bool Ladder::Prepare() {
  WaterfallConfig config = WaterfallUnits::Config(_words.kind);
  _units = {config.HighId1, config.HighId2, config.HighId3, config.MidId1, config.MidId2, config.LowId};
  auto take = [&](const std::vector<std::string>& units, Rung from, size_t count) {
    // A list of the wrong length is ignored as a whole and the tier keeps the units set above;
    // copying it could run into the next tier or past the array.
    if (units.size() == count) std::ranges::copy(units, _units.begin() + from);
  };
  WaterfallHMLId ofAge = WaterfallUnits::OfAge(_words.kind);
  take(ofAge.H, High1, 3);
  take(ofAge.M, Mid1, 2);
  take(ofAge.L, Low, 1);
  // Judged before the gaps are filled below, or they would no longer show.
  bool isWhole = std::ranges::none_of(_units, &std::string::empty);
  if (!isWhole) Reports::Get().Event("Code_Default_Waterfall");
  for (size_t i = 0; i < _units.size(); ++i)
    if (_units[i].empty()) _units[i] = _words.units[i];

  _multiplier = config.BackOffMultiplier == 0 ? 2 : config.BackOffMultiplier;
  _resetPause = config.ResetTimer;
  _high.pause = config.HighTimer;
  _mid.pause = config.MidTimer;
  for (Tier* tier : {&_high, &_mid}) {
    tier->left.Load();
    tier->failures.Load();
  }
  if (!_resetSince.Last()) _resetSince.Add();
  _resetSeen = _resetSince.Last();
  _resetLeft.Load();
  // A stored rest longer than the configured pause is cut to it, so a shortened ResetTimer takes
  // effect at once.
  if (!_resetLeft.IsStored() || _resetLeft > _resetPause) _resetLeft.Set(_resetPause);
  UpdateTimers();

  auto [isNewPeriod, first] = WaterfallUnits::BeginPeriod(_words.kind);
  _first = std::move(first);
  _loads.Load();
  if (isNewPeriod) _loads.Set(0);
  if (LogHelper::WouldLog())
    Say("InitWaterfallPreTimesId End, isNeedClearTimes = {}, WaterfallLoadAdTimes = {}, waterfallPreTimesIds "
        "= {}",
        isNewPeriod, _loads.Get(), engine::ToJson(_first).Text());
  return isWhole;
}

void Ladder::UpdateTimers() {
  for (Tier* tier : {&_high, &_mid}) {
    // The rest and its stamp move together: 100 seconds become 70 after 30, and the next call
    // counts on from here. Renewing only one of them would count time twice or lose it.
    tier->left.Set(Rest(tier->left, tier->since.Last()));
    tier->since.Add();
  }
  // Counts from this ladder's own moment, because the other format's ladder stamps _resetSince
  // too, and the time before that stamp would be lost. With a _resetPause of 0 each call is a
  // reset.
  int left = Rest(_resetLeft, _resetSeen);
  _resetSeen = DateTime::Now();
  _resetSince.Add();
  if (left == 0) {
    left = _resetPause;
    for (Tier* tier : {&_high, &_mid}) {
      tier->left.Set(0);
      tier->failures.Set(0);
    }
    TellReset("expire");
  }
  _resetLeft.SetAndSave(left);
}

// --- loading ---

void Ladder::Load() {
  // Counted before the lookup, so the first load of a new period is number 1.
  _loads.Add(1);
  std::string unit = WaterfallUnits::UnitFor(_first, _loads);
  if (unit.empty()) return Step();
  _isFirstUnit = true;
  Ask(unit);
}

void Ladder::Ask(const std::string& unit) {
  // Set before the request, so that an answer given from within LoadUnit already finds the right
  // unit.
  _unit = unit;
  Say("Try to Load Waterfall Customization {}. ", AskedFor());
  _loader.LoadUnit(_unit);
}

void Ladder::Step() {
  if (_unit.size() > 1 && _loader.IsUnitReady(_unit))
    return Say("Load Waterfall Customization has loaded and would return.");
  _isFirstUnit = false;
  _rung = Next();
  Ask(_units[_rung]);
}

Ladder::Rung Ladder::Next() const {
  // While high is open, None leads to High1, then come High2, High3 and High1 again. What ends the
  // round is Cool, which shuts high after High3: the next step goes to Mid1, or to Low if mid is
  // shut too.
  if (_high.IsOpen()) return _rung == High1 ? High2 : _rung == High2 ? High3 : High1;
  if (_mid.IsOpen()) return _rung == Mid1 ? Mid2 : Mid1;
  return Low;
}

void Ladder::Loaded(const AdFacts& ad) {
  Say("Load {}AdUnit {} Success.", _isFirstUnit ? "PreTimes " : "", _unit);
  if (_isFirstUnit) return;
  switch (_rung) {
    case High1:
      Forgive(_high);
      return TellLoaded(ad, 2, 0, 0);
    case High2:
      // An ad from High2 still shuts the high tier, but it opens mid at once. While high is shut
      // the next step therefore goes to Mid1, unless mid has a pause of -1, which keeps it closed
      // for good.
      _mid.left.Set(0);
      Forgive(_mid);
      Cool(_high);
      return TellLoaded(ad, 1, 2, 0);
    case High3:
      Cool(_high);
      return TellLoaded(ad, 1, 1, 2);
    case Mid1:
      Forgive(_mid);
      return TellLoaded(ad, _high.Age(), 2, 0);
    case Mid2:
      Cool(_mid);
      return TellLoaded(ad, _high.Age(), 1, 2);
    case Low:
      return TellLoaded(ad, _high.Age(), _mid.Age(), 2);
    case None:
      return;
  }
}

void Ladder::LoadFailed(std::string_view why) {
  Say("Load Waterfall Customization {} Failed. ", AskedFor());
  if (_isFirstUnit) return Step();
  switch (_rung) {
    case High1:
      _high.CountFailure();
      return Step();
    case Mid1:
      _mid.CountFailure();
      return Step();
    case High2:
      return Step();
    case High3:
      // The last rung of a tier ends this load: there is no Step here, and the next tier gets its
      // turn when Load is called again.
      Cool(_high);
      return TellFailed(why, 1, 1);
    case Mid2:
      Cool(_mid);
      return TellFailed(why, _high.Age(), 1);
    case Low:
      return TellFailed(why, _high.Age(), _mid.Age());
    case None:
      return;
  }
}

void Ladder::Closed() {
  // After a success on a tier's first rung Next would go on to the second. From None it starts
  // again at the first.
  if (_rung == High1 || _rung == Mid1) _rung = None;
}

void Ladder::Forgive(Tier& tier) {
  if (tier.failures != 0) TellReset("match");
  tier.failures.Set(0);
}

void Ladder::Cool(Tier& tier) {
  // With a pause of 60, a multiplier of 2 and 3 failures this gives 60 * 2^2 = 240 seconds. Only
  // High1 and Mid1 count failures, so the exponent grows once for each way down a tier, not for
  // each rung.
  double pause = tier.pause * std::pow(_multiplier, std::min(tier.failures.Get(), mostFailures) - 1);
  tier.since.Add();
  tier.left.Set(NumberText::CutOff<int>(std::nearbyint(pause)));
  Reports::Get().TopicEvent(topic, fmt::format("{}_cool_{}", _words.format, tier.name),
                            fmt::to_string(tier.left.Get()));
}

// --- reports ---

void Ladder::TellReset(std::string_view why) const {
  Reports::Get().AdEvent("ResetCoolTime",
                         Json::Object({{"ResetReason", why}, {"ResetAdType", _words.format}}));
}

void Ladder::TellLoaded(const AdFacts& ad, int64_t high, int64_t mid, int low) const {
  Reports::Get().AdInfoEvent(_words.loadFinished, &ad,
                             Json::Object({{"Result", "true"},
                                           {"LoadTime", _loader.LoadMillis()},
                                           {"LoadStatusHigh", _high.Status(high)},
                                           {"LoadStatusMid", _mid.Status(mid)},
                                           {"LoadStatusLow", low}}));
}

void Ladder::TellFailed(std::string_view why, int64_t high, int64_t mid) const {
  Reports::Get().AdEvent(_words.loadFinished, Json::Object({{"Result", "false"},
                                                            {"LoadTime", _loader.LoadMillis()},
                                                            {"LoadStatusHigh", _high.Status(high)},
                                                            {"LoadStatusMid", _mid.Status(mid)},
                                                            {"LoadStatusLow", 1},
                                                            {"LoadFailReason", why}}));
}

void Ladder::TellRevenue(std::string_view revenue) const {
  auto tell = [&](std::string_view prefix, std::string_view what) {
    Reports::Get().TopicEvent(topic, fmt::format("{}{}", prefix, what), revenue);
  };
  // Checked first, because _rung still holds the place from before this unit stood in for the
  // ladder.
  if (_isFirstUnit) return tell(_words.rungRevenue, "pre");
  if (_rung == None) return;
  tell(_words.tierRevenue, _rung <= High3 ? "high" : _rung <= Mid2 ? "mid" : "low");
  constexpr std::array<std::string_view, 5> rungs = {"h1", "h2", "h3", "m1", "m2"};
  // Low has to be left out: its index is 5, past the end of the table, and at() would throw. High2
  // is told twice, as high and as h2.
  if (_rung != Low) tell(_words.rungRevenue, rungs.at(_rung));
}

void Ladder::Write(std::string_view what) const {
  LogHelper::LogFormat("{}{} _currentState = {}, high {} s, mid {} s, unit {}, load {}", _words.tag, what,
                       static_cast<int>(_rung), _high.left.Get(), _mid.left.Get(), _unit, _loads.Get());
}

}  // namespace game

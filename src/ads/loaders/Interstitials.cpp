/*
 * Keeps interstitials ready, either from a list of units or from the ladder, and beside them a set
 * of short ones. Provide and ProvideShort answer from what is loaded at that moment and start a
 * load when there is nothing, so after a false answer the caller has to ask again later. The After
 * hooks close the circle: they load the next ad, report the last one and tell the flow. Begin has
 * to run first, since it fills the list of short units that the other methods consult.
 */
#include "ads/loaders/Interstitials.h"

#include <algorithm>

#include "ads/AdPolicy.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

// The base class and the ladder hold their words by reference, so these constants must outlive the
// loader built from them. The log's lines go by position: the empty one stands where videos have
// their line for a reward.
const FullScreenLoader::Words words{
    .kind = AdKind::interstitial,
    .placement = "Interstitial",
    .load = "Load_Interstitial_Ad",
    .loadFinished = "Interstitial_Ad_Load_Finish",
    .shown = "Did_Show_Interstitial_Ad",
    .notShown = "Did_Not_Show_Interstitial_Video",
    .clicked = "Interstitial_Ad_Clicked",
    .closed = "Interstitial_Ad_Closed",
    .steps = "Interstitial",
    .rules = "interstitial",
    .ecpm = "ad_inters_ecpm",
    .unitsPath = "Application.AppLovinUnit.Interstitial",
    .markedUnitPath = "Application.AdConfig.IVT.Adunit.Interstitial",
    .slotPath = "Deployment.AmazonSlotId.Interstitial",
    .unit = "1a00000000000001",
    .markedUnit = "1a00000000000002",
    .listener = &adevents::AdEvents::interstitial,
    .firstLoad = 0.9,
    .log = {"AppLovinMediationInterstitial-------",
            {"OnInterstitialLoadedEvent adUnitId:", "OnInterstitialLoadFailedEvent adUnitId:",
             "OnInterstitialDisplayedEvent adUnitId:", "OnInterstitialDisplayFailedEvent adUnitId:",
             "OnInterstitialRevenuePaidEvent adUnitId:", "OnInterstitialClickedEvent adUnitId:", "",
             "OnInterstitialHiddenEvent adUnitId:"}},
    .loadsList = "Interstitial: Load Normal Interstitial.",
    .isLoaded = "has loaded",
    .isLoading = "is loading",
    .isMissing = "ShowInterstitialAd interstitialAdUnit: no interstitial:",
    .isShown = "ShowInterstitialAd interstitialAdUnit:"};
// The units follow the order of Ladder::Rung, High1 to Low, and each fills only the rung of its
// own place. Both revenue prefixes are alike here; the endings keep the events apart, as
// interstitial_revenue_high for a tier and interstitial_revenue_h1 for a rung.
const Ladder::Words ladderWords{
    .kind = AdKind::interstitial,
    .format = "interstitial",
    .tag = "Waterfall Customization Interstitial: ",
    .rungName = "Interstitial",
    .firstName = "PreTimes Interstitial",
    .loadFinished = "Interstitial_Ad_Load_Finish",
    .tierRevenue = "interstitial_revenue_",
    .rungRevenue = "interstitial_revenue_",
    .high = {"high", "INTERSTITIAL_HIGH_TIMESTEMP", "INTERSTITIAL_HIGH_TIMER",
             "INTERSTITIAL_HIGH_FAIL_COUNT"},
    .mid = {"mid", "INTERSTITIAL_MID_TIMESTEMP", "INTERSTITIAL_MID_TIMER", "INTERSTITIAL_MID_FAIL_COUNT"},
    .loadsKey = "InterstitialWaterfallLoadAdTimes",
    .units = {"1a00000000000011", "1a00000000000012", "1a00000000000013", "1a00000000000014",
              "1a00000000000013", "1a00000000000001"}};

std::string_view NameOf(InterAdEntrance entrance) {
  switch (entrance) {
    case InterAdEntrance::RoundOver:
      return "interstitial_revenue_roundover";
    case InterAdEntrance::RoundStart:
      return "interstitial_revenue_roundstart";
    case InterAdEntrance::Replay:
      return "interstitial_revenue_replay";
    case InterAdEntrance::BonusGameOver:
      return "interstitial_revenue_bonusgameover";
    default:
      // An empty name makes AfterRevenue send no rule event for this entrance.
      return "";
  }
}

}  // namespace

Interstitials::Interstitials(AdServices& services, AdFlow& flow)
    : FullScreenLoader(words, ladderWords, services.Interstitials(), services, flow) {}

void Interstitials::Begin() {
  // Read before the base class begins, so that IsApart already knows the short units when the
  // first load is sorted.
  _short = WaterfallUnits::Listed("Application.AppLovinUnit.Interstitial5s");
  FullScreenLoader::Begin();
}

bool Interstitials::Provide() {
  // The ladder has one current unit, so the count is 0 or 1 there; a list may give more.
  int count = UsesLadder() ? IsUnitReady(CurrentLadder().Unit()) : CountLoaded(_list);
  if (count == 0) Load();
  return count > 0;
}

bool Interstitials::ProvideShort() {
  int count = CountLoaded(_short);
  Log().Say("InterstitialAdAvailableCount 5s :{}", count);
  if (count == 0) LoadUnits(_short);
  return count > 0;
}

int Interstitials::CountLoaded(const std::vector<std::string>& units) {
  return static_cast<int>(
      std::ranges::count_if(units, [this](const std::string& unit) { return CheckLoaded(unit); }));
}

void Interstitials::LoadUnits(const std::vector<std::string>& units) {
  // Left before NoteLoad, so that an empty list isn't noted as a load.
  if (units.empty()) return;
  NoteLoad();
  for (const std::string& unit : units)
    if (IsWanted(unit)) LoadUnit(unit);
}

bool Interstitials::IsApart(const std::string& unit) const {
  return std::ranges::find(_short, unit) != _short.end();
}

void Interstitials::AfterShow(const AdInfo&) {
  Reports::Get().AdSeen(AdKind::interstitial, Entrance());
  _flow.AdShown();
}
void Interstitials::AfterNoShow() {
  // This hook isn't told the unit, so only the ordinary ads are loaded again, even if a short one
  // failed to show.
  Load();
  _flow.AdOver();
}
void Interstitials::AfterClose(const std::string& unit) {
  Load();
  if (IsApart(unit)) LoadUnits(_short);
  _flow.AdOver();
}

void Interstitials::AfterRevenue(const AdInfo& ad, std::string_view text) {
  if (IsGoogle(ad.network)) Reports::Get().TopicEvent("topic-8cgzs57xb", "interstitial_revenue_google", text);
  InterAdEntrance entrance = AdPolicy::LastAllowed();
  // CountShown stays outside this condition: an entrance without a name is still counted.
  if (std::string_view name = NameOf(entrance); !name.empty()) Reports::Get().RuleEvent(name, text);
  AdPolicy::CountShown(entrance);
  _flow.AdPaid(ad.revenue);
}

}  // namespace game

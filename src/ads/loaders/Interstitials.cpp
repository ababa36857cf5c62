#include "ads/loaders/Interstitials.h"

#include <algorithm>

#include "ads/AdPolicy.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

const FullScreenLoader::Words words{.kind = AdKind::interstitial,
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
                                    .firstLoad = 0.9};
const Ladder::Words ladderWords{
    .kind = AdKind::interstitial,
    .format = "interstitial",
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
      return "";
  }
}

}  // namespace

Interstitials::Interstitials(AdServices& services, AdFlow& flow)
    : FullScreenLoader(words, ladderWords, services.Interstitials(), services, flow) {}

bool Interstitials::Provide() {
  int count = UsesLadder() ? IsUnitReady(CurrentLadder().Unit())
                           : static_cast<int>(std::ranges::count_if(
                                 _list, [this](const std::string& unit) { return CheckLoaded(unit); }));
  if (count == 0) Load();
  return count > 0;
}

void Interstitials::LoadList() {
  NoteLoad();
  for (const std::string& unit : _list)
    if (!_units[unit].isLoaded && !_units[unit].isLoading) LoadUnit(unit);
}

void Interstitials::AfterShow(const AdInfo&) {
  Reports::Get().AdSeen(AdKind::interstitial, Entrance());
  _flow.AdShown();
}
void Interstitials::AfterNoShow() {
  Load();
  _flow.AdOver();
}
void Interstitials::AfterClose(const std::string&) {
  Load();
  _flow.AdOver();
}

void Interstitials::AfterRevenue(const AdInfo& ad, std::string_view text) {
  if (IsGoogle(ad.network)) Reports::Get().TopicEvent("topic-8cgzs57xb", "interstitial_revenue_google", text);
  InterAdEntrance entrance = AdPolicy::LastAllowed();
  if (std::string_view name = NameOf(entrance); !name.empty()) Reports::Get().RuleEvent(name, text);
  AdPolicy::CountShown(entrance);
  _flow.AdPaid(ad.revenue);
}

}  // namespace game

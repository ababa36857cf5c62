/*
 * Keeps rewarded videos loaded and passes what happens to them on to the records, the reports and
 * the flow. With the ladder in use the choice of units is left to it; otherwise each unit of the
 * list goes its own way, through LoadNow at once or through LoadSoon after a pause that grows with
 * its failures. Both ask IsWanted first, so Provide, a failure and a closing may all request the
 * same unit without loading it twice.
 */
#include "ads/loaders/RewardedVideos.h"

#include <vector>

#include "app/timers/RoutineUtil.h"
#include "state/GameGlobals.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

constexpr int mostFailures = 30;  // then the pauses are short again

const FullScreenLoader::Words words{
    .kind = AdKind::rewardedvideo,
    .placement = "RewardedVideo",
    .load = "Load_Reward_Video",
    .loadFinished = "Reward_Video_Ad_Load_Finish",
    .shown = "Did_Show_Reward_Video",
    .notShown = "Did_Not_Show_Reward_Video",
    .clicked = "Reward_Video_Clicked",
    .closed = "Reward_Video_Closed",
    .steps = "RewardVideo",
    .rules = "rewardvideo",
    .ecpm = "ad_rv_ecpm",
    .unitsPath = "Application.AppLovinUnit.Reward",
    .markedUnitPath = "Application.AdConfig.IVT.Adunit.Reward",
    .slotPath = "Deployment.AmazonSlotId.Reward",
    .unit = "2b00000000000001",
    .markedUnit = "2b00000000000002",
    .listener = &adevents::AdEvents::rewarded,
    .firstLoad = 1.2,
    .log = {"AppLovinMediationRewardVideo-------",
            {"OnRewardedVideoLoadedEvent adUnitId:", "OnRewardedVideoFailedEvent adUnitId:",
             "OnRewardedVideoDisplayedEvent adUnitId:", "OnRewardedVideoDisplayFailedEvent adUnitId:",
             "OnRewardedVideoRevenuePaidEvent adUnitId:", "OnRewardedVideoClickedEvent adUnitId:",
             "OnRewardedVideoReceivedRewardEvent adUnitId:", "OnRewardedVideoClosedEvent adUnitId:"}},
    .loadsList = "Reward Video: Load Normal Reward Video.",
    .isLoaded = "already loaded.",
    .isLoading = "already loading.",
    .isMissing = "ShowRewardVideo adUnitId: no reward",
    .isShown = "ShowRewardVideo adUnitId:"};
// The two revenue prefixes differ here: income on High2 is told as reward_revenue_high and as
// rewardvideo_revenue_h2.
const Ladder::Words ladderWords{
    .kind = AdKind::rewardedvideo,
    .format = "reward",
    .tag = "Waterfall Customization Reward: ",
    .rungName = "Reward Video",
    .firstName = "PreTimes Reward",
    .loadFinished = "Reward_Video_Ad_Load_Finish",
    .tierRevenue = "reward_revenue_",
    .rungRevenue = "rewardvideo_revenue_",
    .high = {"high", "REWARD_VIDEO_HIGH_TIMESTEMP", "REWARD_VIDEO_HIGH_TIMER",
             "REWARD_VIDEO_HIGH_FAIL_COUNT"},
    .mid = {"mid", "REWARD_VIDEO_MID_TIMESTEMP", "REWARD_VIDEO_MID_TIMER", "REWARD_VIDEO_MID_FAIL_COUNT"},
    .loadsKey = "RewardWaterfallLoadAdTimes",
    .units = {"2b00000000000011", "2b00000000000012", "2b00000000000013", "2b00000000000014",
              "2b00000000000013", "2b00000000000001"}};

}  // namespace

RewardedVideos::RewardedVideos(AdServices& services, AdFlow& flow)
    : FullScreenLoader(words, ladderWords, services.Videos(), services, flow) {}

bool RewardedVideos::Provide() {
  if (UsesLadder()) {
    if (IsUnitReady(CurrentLadder().Unit())) return true;
    Load();
    return false;
  }
  bool isAny = false;
  for (const std::string& unit : _list) {
    if (CheckLoaded(unit)) {
      isAny = true;
    } else {
      // The loop doesn't stop at a loaded unit, so the missing ones are asked for even while
      // another is ready.
      LoadSoon(unit, "onGetAvailableAdsCount");
    }
  }
  return isAny;
}

void RewardedVideos::LoadList() {
  // Doesn't wait for the pauses: a unit that has failed before is asked for at once too.
  for (const std::string& unit : _list) LoadNow(unit, "");
}

void RewardedVideos::LoadNow(const std::string& unit, std::string_view reason) {
  // Needed even for a retry that LoadSoon has checked: by the time it runs, the unit may have been
  // loaded another way.
  if (!IsWanted(unit)) return;
  Log().Say("adUnit:{0} try to load ads immediately. LoadRewardVideo adUnitId:{0} loadReason:{1}", unit,
            reason);
  NoteLoad();
  LoadUnit(unit);
}

// 10 seconds after the first failure, up to 110 after thirty. However often somebody asks, one retry waits.
void RewardedVideos::LoadSoon(const std::string& name, std::string_view reason) {
  // Makes the entry at the first request. The reference stays valid when other units are added,
  // since a map doesn't move its elements.
  Unit& unit = _units[name];
  if (!IsWanted(name) || _tasks.IsRunning(unit.retry)) return;
  if (unit.failures == 0) return LoadNow(name, reason);
  if (unit.failures > mostFailures) unit.failures = 0;
  // Whole division makes steps of three failures: 1 or 2 give 10 seconds, 3 gives 20, 8 gives 30.
  // At 31 the count has just gone back to 0, which gives 10 again.
  int seconds = unit.failures / 3 * 10 + 10;
  Log().Say("adUnit:{} failCount:{} loadDelaySeconds:{} loadReason:{}", name, unit.failures, seconds, reason);
  // The task holds a copy of the name but only a view of the reason, so callers must pass text
  // that lives until it runs, such as a literal.
  unit.retry = _tasks.Start(
      RoutineUtil::DelayRealTimeAction(seconds, [this, name, reason] { LoadNow(name, reason); }));
}

void RewardedVideos::AfterLoad(const AdInfo& ad) { _flow.VideoLoaded(ad.revenue); }

void RewardedVideos::AfterFailure(const std::string& unit) {
  // The ladder chooses its next rung itself, and a retry of the same unit would cut across it. For
  // the list, the failure has to be counted by now, as LoadSoon loads without a pause at 0, and
  // the unit must no longer be marked as loading, or no retry is started.
  if (!UsesLadder()) LoadSoon(unit, "onAdLoadFail");
  _flow.VideoMissing();
}

void RewardedVideos::AfterShow(const AdInfo& ad) {
  _records.Shown(ad, Entrance());
  _flow.VideoShown();
}

void RewardedVideos::AfterClick(const AdInfo& ad) {
  _records.Clicked(ad, Entrance());
  _flow.VideoClicked();
}

void RewardedVideos::AfterClose(const std::string& unit) {
  // Asked before VideoClosed; the flow hears of the closing only after the next load has been
  // arranged.
  bool isUrgent = _flow.WantsNextVideoAtOnce();
  Log().Say("load rv {}immediately", isUrgent ? "" : "not ");
  if (UsesLadder()) {
    Load();
  } else if (isUrgent) {
    // The difference from LoadSoon shows only after failures: with none, that loads at once as
    // well; with some, this skips the pause.
    LoadNow(unit, "onAdClosed");
  } else {
    LoadSoon(unit, "onAdClosed");
  }
  _flow.VideoClosed();
}

void RewardedVideos::AfterRevenue(const AdInfo& ad, std::string_view) {
  const std::vector<int>& heights = GameGlobals::Round.heights;
  // Without heights the show counts as low, and back() isn't called on an empty vector. A last
  // height of 3 is still low, 4 to 6 are middle, 7 and more high.
  int height = heights.empty() ? 0 : heights.back();
  Reports::Get().RuleEvent(height <= 3   ? "rewardvideo_show_in_low_place"
                           : height <= 6 ? "rewardvideo_show_in_middle_place"
                                         : "rewardvideo_show_in_high_place");
  _flow.VideoPaid(ad.revenue);
}

}  // namespace game

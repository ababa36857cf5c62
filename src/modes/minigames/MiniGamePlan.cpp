#include "modes/minigames/MiniGamePlan.h"

#include "host/PlatformBridge.h"
#include "modes/RemoteSwitch.h"
#include "state/neighbours/InstallSource.h"
#include "state/player/MiniGameProgress.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

RemoteRecord<MiniGamePlan> plan{"topic-8i8anz65e"};

// The first settings under which they were on stay in force: nobody loses them, or has to wait for them
// longer than promised.
struct Promise {
  std::string state;
  std::vector<int> notices, unlocks;
  Fields(As(state, "FunctionSwitch"), As(notices, "NoticeNum"), As(unlocks, "UnlockNum"))
};
constexpr Stored<Promise> promise{"MiniGameVTUnlockData"};

}  // namespace

MiniGamePlan MiniGamePlan::Read(const Topic& topic) {
  MiniGamePlan read{.state = topic.Text("switch/function_switch", "off")};
  NoteSwitch("MiniGameVTSwitch", "minigames_unlock_vt_state_change", read.state);
  PlatformBridge::SetMiniGameSwitch(read.state == "on");

  topic.Read("switch/replay_completed_chapter_switch", read.replays);
  Topic ads = topic / "minigames_interstitial_strategy" / "interstitial_strategy";
  ads.Read("cooldown_time", read.ads.pause);
  read.ads.afterRound = ads.IsOn("show_chances/minigame_finish");
  read.ads.afterLeaving = ads.IsOn("show_chances/quit_button");
  topic.Read("chapter_notice_unlock", read.unlocks);
  topic.Read("whatsnew_popup", read.news);

  MiniGameProgress::CountIn(read.unlocks.unit);
  return read;
}

AdvertisedUnlocks AdvertisedUnlocks::Read(const Topic& topic) {
  return topic.Whole<AdvertisedUnlocks>("customised_strategy");
}

const MiniGamePlan& MiniGamePlan::Now() {
  const std::shared_ptr<MiniGamePlan>& now = plan.Share();
  if (InstallSource::Get().IsNonOrganic() && advertisedUnlocks->AreOn()) now->Take(*advertisedUnlocks);
  return *now;
}

void MiniGamePlan::Renew() {
  plan.Refresh();
  if (InstallSource::Get().IsNonOrganic()) {
    advertisedUnlocks.Refresh();
    if (advertisedUnlocks->state != "off") plan.Change().Take(*advertisedUnlocks);
  }
  plan.Change().Keep();
}

void MiniGamePlan::Take(const AdvertisedUnlocks& own) {
  unlocks.notices = own.notices;
  unlocks.noticeRatio = own.noticeRatio;
  unlocks.unlocks = own.unlocks;
  unlocks.unlockRatio = own.unlockRatio;
}

void MiniGamePlan::Keep() {
  if (Promise made = promise.Get(); !made.state.empty()) {
    state = made.state;
    unlocks.notices = made.notices;
    unlocks.unlocks = made.unlocks;
  } else if (state == "on") {
    promise.Set({state, unlocks.notices, unlocks.unlocks});
    ManagerLocalData::SaveData();
  }
}

}  // namespace game

#include "modes/journey/JourneyReports.h"

#include "modes/journey/JourneyProgress.h"
#include "state/neighbours/Reports.h"
#include "state/store/StepsTaken.h"

using engine::Json;

namespace game {

namespace {

constexpr std::string_view unlockSteps[] = {"get_vt_unlock_config",  "should_unlock",
                                            "bundle_download_start", "bundle_download_finish",
                                            "show_unlock",           "vt_update_available"};

struct UnlockStepsDone {
  bool GetVTUnlockConfig = false, ShouldUnlock = false, BundleDownloadStart = false,
       BundleDownloadFinish = false, ShowUnlock = false, VtUpdateAvailable = false;
  Fields(GetVTUnlockConfig, ShouldUnlock, BundleDownloadStart, BundleDownloadFinish, ShowUnlock,
         VtUpdateAvailable)

  bool& At(JourneyUnlockStep step) {
    bool* all[] = {&GetVTUnlockConfig,    &ShouldUnlock, &BundleDownloadStart,
                   &BundleDownloadFinish, &ShowUnlock,   &VtUpdateAvailable};
    return *all[static_cast<size_t>(step)];
  }
};

}  // namespace

void JourneyReports::Tell(std::string_view event, Json values, int level, std::string_view entrance) {
  values.Set("EventID", JourneyProgress::Instance().CurJourneyId());
  if (level != -1) values.Set("EventLevelID", level);
  if (!entrance.empty()) values.Set("Entrance", entrance);
  Reports::Get().Event(event, values);
}

void JourneyReports::EntranceShown(std::string_view entrance) {
  Tell("Events_Entrance_Show", {}, -1, entrance);
}
void JourneyReports::EntranceTaken(std::string_view entrance) {
  Tell("Events_Entrance_Click", {}, -1, entrance);
}

void JourneyReports::Took(Step step) {
  constexpr std::string_view names[] = {"unlock",       "click_shortcut", "map_open",
                                        "theme_open",   "level_1_enter",  "tutorial_1_open",
                                        "level_1_pass", "level_2_enter",  "level_2_pass"};
  StepsTaken taken("JourneyPassTutorialESList");
  taken.Load();
  if (taken.Add(static_cast<int>(step)))
    Reports::Get().Event("Events_Tutorial", Json::Object({{"step", names[static_cast<size_t>(step)]}}));
}

void JourneyReports::Took(JourneyUnlockStep step) {
  StoredTable<UnlockStepsDone> done("JourneyUnlockStep");
  if (std::exchange(done->At(step), true)) return;
  done.StoreAlways();
  Reports::Get().Event("Events_Unlock_Step",
                       Json::Object({{"UnlockStep", unlockSteps[static_cast<size_t>(step)]}}));
}

}  // namespace game

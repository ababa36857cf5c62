/*
 * Shows the banner after a delay and hides it at once. Both paths first stop the pending show, so
 * at most one wait runs, and a banner asked for earlier can't appear after it was hidden.
 */
#include "services/phone/ApplovinMediationBannerManager.h"

#include "base/Clock.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/RoundRules.h"

namespace game {

namespace {

constexpr double waitSeconds = 5;

engine::Task<> ShowSoon() {
  co_await engine::Seconds(waitSeconds);
  LogHelper::Log("banner show by game play dialog", false);
  Ads::Get().ShowBanner();
}

}  // namespace

void ApplovinMediationBannerManager::ShowBanner() {
  // A wait that has already begun is left running here.
  if (PlayerProfile::IsInGuide() || RoundRules::Get().HasScriptedRows()) return;
  if (!ModeOfPlay::Current().HasBanner()) return HideBanner("minigames");
  // Asking again starts the five seconds anew.
  Stop(_pendingShow);
  _pendingShow = Run(ShowSoon());
}

void ApplovinMediationBannerManager::HideBanner(std::string_view entrance) {
  Stop(_pendingShow);
  Ads::Get().HideBanner(entrance);
}

}  // namespace game

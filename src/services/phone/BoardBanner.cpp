/*
 * Static entry points to a delayed banner: the shared instance runs the wait and remembers its
 * task, so that a new request or a hide can stop it. Hiding takes effect at once.
 */
#include "services/phone/BoardBanner.h"

#include "base/Clock.h"
#include "scene/World.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/RoundRules.h"

namespace game {

namespace {

constexpr double waitSeconds = 5;

engine::Task<> WaitAndShow() {
  co_await engine::Seconds(waitSeconds);
  LogHelper::Log("banner show by game play dialog", false);
  Ads::Get().ShowBanner();
}

}  // namespace

// Dialogs ask for it when they go, also with the whole game.
void BoardBanner::ShowSoon() {
  // Checked before Instance() is touched, since dialogs may also go while the world is being torn
  // down.
  if (engine::World::IsQuitting()) return;
  if (PlayerProfile::IsInGuide() || RoundRules::Get().HasScriptedRows()) return;
  // Hide also stops a wait that began in an earlier mode.
  if (!ModeOfPlay::Current().HasBanner()) return Hide("minigames");
  BoardBanner& banner = Instance();
  banner.Stop(banner._pendingShow);
  banner._pendingShow = banner.Run(WaitAndShow());
}

void BoardBanner::Hide(std::string_view screen) {
  Instance().Stop(Instance()._pendingShow);
  Ads::Get().HideBanner(screen);
}

}  // namespace game

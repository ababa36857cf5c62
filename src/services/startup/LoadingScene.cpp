#include "services/startup/LoadingScene.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Action.h"
#include "base/Clock.h"
#include "base/Failure.h"
#include "base/Log.h"
#include "canvas/Canvas.h"
#include "canvas/Stage.h"
#include "controls/Button.h"
#include "host/PlatformBridge.h"
#include "host/VantorRemoteController.h"
#include "motion/Animator.h"
#include "scene/Template.h"
#include "scene/World.h"
#include "services/dialogs/DialogController.h"
#include "services/localization/LocalizationManager.h"
#include "services/localization/ResourceLocator.h"
#include "services/phone/ExceptionMonitor.h"
#include "services/phone/NativeDataManager.h"
#include "services/phone/ReminderPlan.h"
#include "state/GameGlobals.h"
#include "state/LogTag.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/neighbours/ToolBox.h"
#include "state/player/AdPlan.h"
#include "state/player/PlayerSwitches.h"
#include "state/scores/RoundScore.h"
#include "state/store/OldStore.h"
#include "state/store/StoredValue.h"

namespace game {

using engine::Clock;
using engine::Json;
using engine::Log;
using engine::Mix;
using engine::Object;
using engine::Task;
using engine::World;

namespace {

constexpr Stored<int> coldStarts{"COLD_START_TIMES"};
constexpr LogTag note("GAME_FLOW_TAG----");
constexpr double patienceSeconds = 20;  // with a load that neither ends nor fails
constexpr float fillSeconds = 0.25f;    // the bar never jumps
constexpr float shortestBar = 44;       // its round ends
constexpr float tideHeight = 500;

// A service that fails must not keep the player from his game.
void Try(std::string_view step, auto service) {
  try {
    service();
  } catch (...) {
    Log::Exception("{}: {}", step, engine::FailureText());
  }
}

// How long the phone took to get here.
void TellLoadTime() {
  note("LoadTime\tLoadingAwake\t{}", static_cast<float>(PlatformBridge::GetEnterGameTime()) / 1000);
}

void CountColdStart() {
  coldStarts.Add();
  MiniGames::Get().OpenedCold(coldStarts.Get());
}

void InitMiniSDK() { Ads::Get().StartReports(NativeDataManager::Instance().FirebaseAppInstanceId); }

void InitialAdMob() {
  Ads::Get().BeginFirstAd([] {
    if (PlatformBridge::IsLTVControlOpen()) Ads::Get().LoadFirstAd();
  });
}

}  // namespace

int LoadingScene::ColdStarts() { return coldStarts.Get(); }

void LoadingScene::Created() {
  Try("OldStore", [] { OldStore::Import(); });
  Try("IDs", [] { Reports::Get().Begin(); });
  VantorRemoteController::Instance().SetAppStartTime(engine::DateTime::Now());
  Try("InitialAdMob", InitialAdMob);
  ExceptionMonitor::Watch();
  LogHelper::Init();
  ResourceLocator::SetLanguageCode(PlatformBridge::GetLocalLanguage());
  ResizeCanvas();
  TellLoadTime();
  Try("LoadInterAdsConfig", [] { AdPlan::Load(); });
  note("InitInterAdsConfig end");
  Try("CountColdStart", CountColdStart);
  if (tide) _tideLow = tide->Position().y;
  if (bar) _barLength = bar->Size().x;
}

void LoadingScene::ResizeCanvas() {
  auto canvas = Owner().Get<engine::Canvas>();
  if (!canvas) return;
  engine::Vec2 screen = engine::Stage::Pixels();
  if (canvas->reference.y / canvas->reference.x * screen.x < screen.y) canvas->match = 1;
  canvas->Fit();
}

void LoadingScene::EachFrame(double) {
  _shown = std::min(LoadedShare(), _shown + static_cast<float>(Clock::UnscaledStep()) / fillSeconds);
  if (bar) bar->SetSize({Mix(shortestBar, _barLength, _shown), bar->Size().y});
  if (tide) tide->SetPosition({tide->Position().x, _tideLow + _shown * tideHeight});
}

Task<> LoadingScene::Open() {
  co_await LoadResource();
  StartServices();
  co_await engine::Seconds(0.05);  // the first frames have enough to do
  engine::Templates::Prepare("GameScene3");
  co_await engine::Until([this] { return _shown >= 1; });  // a full bar, and the name long enough to read
  co_await EnterGame();
}

// --- loading ---

Task<> LoadingScene::LoadResource() {
  _triedAt = Clock::Unscaled();
  Begin(_loads[0]);
  Try("PlayerProfile", [] {
    PlayerProfile::Load();
    PlayerProfile::UpdateActiveDay();
    PlayerProfile::AddSessionCount();
  });
  for (size_t i = 1; i < _loads.size(); ++i) Begin(_loads[i]);
  Try("GameGlobals", [] { GameGlobals::Load(); });
  Try("NativeDataManager", [] { NativeDataManager::Instance().Init(); });
  Try("ScoreManager", [] { RoundScore::Instance().EndOldPeriods(); });
  SetSelectedLocale();
  Try("LoadingDialog", [] { DialogController::Prepare("LoadingDialog"); });

  while (LoadedShare() < 1) {
    bool hasFailed = std::ranges::any_of(_loads, &Load::hasFailed);
    if (hasFailed || Clock::Unscaled() - _triedAt > patienceSeconds) OfferRetry();
    co_await engine::NextFrame();
  }
  if (_failure) _failure->Destroy();
  note("LoadResource end");
  Try("TimeLimitedRewards", [] { ToolBox::Get().Load(); });
  GameGlobals::IsResourceLoaded = true;
}

void LoadingScene::Begin(Load& load) {
  load.hasFailed = false;
  load.routine = Run(Do(load));
}

Task<> LoadingScene::Do(Load& load) {
  try {
    co_await load.run();
    load.isDone = true;
    note("{} end", load.name);
  } catch (...) {
    load.hasFailed = true;
    Log::Exception("{}: {}", load.name, engine::FailureText());
  }
}

void LoadingScene::SetSelectedLocale() {
  int index = LocalizationManager::GetAvailableLocalesIndex();
  auto& texts = LocalizationManager::GetInstance();
  texts.SelectLocale(index);
  texts.LoadLocalization();
  _hasLanguage = true;
  note("SetSelectedLocale end");
  Reports::Get().Event("Set_Selected_Locale_Success", Json::Object({{"localIndex", index}}));
}

float LoadingScene::LoadedShare() const {
  auto done = std::ranges::count_if(_loads, &Load::isDone) + (_hasLanguage ? 1 : 0);
  return static_cast<float>(done) / static_cast<float>(_loads.size() + 1);
}

void LoadingScene::OfferRetry() {
  if (_failure) return;
  for (const Load& load : _loads)
    if (!load.isDone) Log::Error("{}: could not be loaded, the player may try again", load.name);
  _failure = Object::Make(engine::Templates::Find("LoadFailure"), Object::Find("DontDestoryCanvas"));
  if (auto button = _failure ? _failure->GetBelow<engine::Button>() : nullptr)
    button->tapped = engine::Action<>(this, &LoadingScene::Retry);
}

void LoadingScene::Retry() {
  if (_failure) _failure->Destroy();
  _triedAt = Clock::Unscaled();
  for (Load& load : _loads) {
    if (load.isDone) continue;
    Stop(load.routine);
    Begin(load);
  }
}

// --- into the game ---

void LoadingScene::StartServices() {
  Try("NotifyInited", [] {
    if (PlayerSwitches::WantsNotices()) PlatformBridge::NotifyInited(!reminderPlan->isOn);
  });
  Try("LastSession", [] { Reports::Get().LastSessionEnded(); });
  Try("SendPushSwitch", [] {
    PlayerProfile::NotifyPermission = PlatformBridge::CheckNotifyPermission();
    Reports::Get().RemindersAreOn();
  });
  Try("InitAppLovinAdapter", [] { Ads::Get().Begin(); });
  note(" PlatformBridge.InitAppLovinAdapter  end");
  Try("InitMiniSDK", InitMiniSDK);
}

Task<> LoadingScene::LoadGame() {
  for (;;) {
    engine::Scene* game = World::LoadBeside("GameScene3");
    if (game && !game->Roots().empty()) co_return;
    Log::Error("GameScene3: there is nothing to play in it");
    World::Unload("GameScene3");
    OfferRetry();
    co_await engine::Until([this] { return !_failure; });
  }
}

Task<> LoadingScene::EnterGame() {
  GameGlobals::IsColdStartHomeMainPage = true;
  co_await LoadGame();
  co_await Ads::Get().ShowColdStartAd();

  // The player may already touch what appears below.
  Owner().takesTouches = false;
  if (auto animator = Owner().Get<engine::Animator>()) {
    animator->Play("leave");
    co_await engine::Seconds(animator->LengthOf("leave"));
  }
  World::Unload("LoadingScene");
}

}  // namespace game

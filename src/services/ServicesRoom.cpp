#include "services/ServicesRoom.h"

#include <algorithm>
#include <filesystem>

#include "controls/Button.h"
#include "device/Preferences.h"
#include "host/neighbours/Screens.h"
#include "scene/Kinds.h"
#include "scene/World.h"
#include "services/audio/ManagerAudio.h"
#include "services/canvas/Adaptation.h"
#include "services/canvas/DontDestoryCanvas.h"
#include "services/canvas/ShakeScreen.h"
#include "services/canvas/StayOnScreen.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/notices/BonusDialog.h"
#include "services/dialogs/notices/DeveloperToasts.h"
#include "services/dialogs/notices/DownloadNotice.h"
#include "services/dialogs/notices/GDPRDialog.h"
#include "services/dialogs/notices/HintIntroductionDialog.h"
#include "services/dialogs/notices/Hover.h"
#include "services/dialogs/notices/NoInternetConnectionDialog.h"
#include "services/dialogs/notices/NothingKeptDialog.h"
#include "services/dialogs/notices/ShakeNoticeDialog.h"
#include "services/dialogs/upgrade/Upgrade.h"
#include "services/dialogs/upgrade/UpgradeGameTipDialog.h"
#include "services/dialogs/waiting/AdLoadingDialog.h"
#include "services/dialogs/waiting/LoadingDialog.h"
#include "services/phone/NotificationManager.h"
#include "services/startup/LoadingScene.h"
#include "state/GameGlobals.h"

namespace game {

using engine::ComponentKind;

namespace {

class Dialogs : public Screens {
 public:
  void Open(std::string_view dialog, std::string_view word) override { DialogController::Open(dialog, word); }
  bool IsOpen(std::string_view dialog) override { return DialogController::IsOpen(dialog); }
  bool IsGameOverShown() override { return DialogController::IsOpen("GameOverDialog"); }
  bool IsHomePageShown() override { return GameGlobals::IsHomeMainPageShowing; }
  void ShowHover(std::string_view text, int seconds) override {
    DialogController::Open<Hover>(text, seconds);
  }
  void ShowGDPRDialog() override { DialogController::Open("GDPRDialog"); }
  void ShowChatPanel(std::string_view entrance) override { DialogController::Open("ChatPanel", entrance); }
  void ShowHighLightDialog() override { DialogController::Open("HighLightDialog"); }
};

// What a button may ask for on any screen.
class Everywhere : public engine::Operator {
 public:
  bool Operate(std::string_view operation, std::string_view argument) override {
    if (operation != "open") return false;
    size_t space = std::min(argument.find(' '), argument.size());
    DialogController::Open(argument.substr(0, space), argument.substr(std::min(space + 1, argument.size())));
    return true;
  }
};

struct Refusal {
  double seconds = 0;
  bool isTold = false;
};
Refusal refusal;  // of the disk, as long as it lasts

// A full disk, a folder that can't be written: the player learns it once, before his progress is gone. A disk
// that was only busy elsewhere takes it with the next try.
void TellWhenNothingIsKept(double seconds) {
  constexpr double beforeNextTry = 3, beforeTold = 5;
  if (!engine::Preferences::IsRefused()) {
    refusal = {};
    return;
  }
  bool isWaiting = refusal.seconds < beforeNextTry;
  refusal.seconds += seconds;
  if (isWaiting && refusal.seconds >= beforeNextTry) engine::Preferences::Save();
  if (refusal.seconds < beforeTold || refusal.isTold || !engine::Object::Find("CanvasDialogGroup")) return;
  refusal.isTold = true;
  constexpr uintmax_t roomNeeded = 1 << 20;
  std::error_code unknown;
  auto room = std::filesystem::space(engine::Preferences::Folder(), unknown);
  DialogController::Open("NothingKeptDialog", !unknown && room.available < roomNeeded ? "full" : "locked");
}

}  // namespace

void ServicesRoom::Open() {
  engine::World::Attend(engine::World::Moment::Late, &TellWhenNothingIsKept);
  engine::World::Attend(engine::World::Moment::Reset, [](double) { refusal = {}; });
  static Dialogs dialogs;
  Screens::Register(&dialogs);
  static Everywhere everywhere;
  engine::Button::AskLast(&everywhere);
  engine::Button::OnPress([](engine::Button& button) {
    if (!button.sound.empty()) ManagerAudio::PlaySound(button.sound);
  });

  ComponentKind::Add<Adaptation, BonusDialog, DontDestoryCanvas, DownloadNotice, LoadingScene, NamedDialog,
                     NotificationManager, ShakeScreen, StayOnScreen, DeveloperToasts, Upgrade>();
  DialogController::Add<AdLoadingDialog>("Assets/Prefabs_Scene3/AdLoadingDialog.prefab");
  DialogController::Add<GDPRDialog>("GDPRDialog");
  DialogController::Add<HintIntroductionDialog>("HintIntroduction");
  DialogController::Add<Hover>("Hover");
  DialogController::Add<LoadingDialog>("Prefabs_Scene3/LoadingDialog");
  DialogController::Add<NoInternetConnectionDialog>("NoInternetConnectionDialog");
  DialogController::Add<NothingKeptDialog>("NothingKeptDialog");
  DialogController::Add<ShakeNoticeDialog>("Prefabs_Scene3/ShakeNoticeDialog");
  DialogController::Add<UpgradeGameTipDialog>("UpgradeGameTipDialog");
}

}  // namespace game

#include "services/ServicesRoom.h"

#include "controls/Button.h"
#include "host/neighbours/Screens.h"
#include "scene/Kinds.h"
#include "services/audio/ManagerAudio.h"
#include "services/canvas/Adaptation.h"
#include "services/canvas/DontDestoryCanvas.h"
#include "services/canvas/ShakeScreen.h"
#include "services/canvas/StayOnScreen.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/ManagerDialog.h"
#include "services/dialogs/notices/BonusDialog.h"
#include "services/dialogs/notices/GDPRDialog.h"
#include "services/dialogs/notices/HintIntroductionDialog.h"
#include "services/dialogs/notices/Hover.h"
#include "services/dialogs/notices/NoInternetConnectionDialog.h"
#include "services/dialogs/notices/ShakeNoticeDialog.h"
#include "services/dialogs/notices/ToastManager.h"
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
  bool IsGameOverShown() override { return ManagerDialog::IsTargetDialogExist("GameOverDialog"); }
  bool IsHomePageShown() override { return GameGlobals::IsHomeMainPageShowing; }
  void ShowGDPRDialog() override { DialogController::ShowGDPRDialog(); }
  void ShowChatPanel(std::string_view entrance) override { DialogController::ShowChatPanel(entrance); }
  void ShowHighLightDialog() override { DialogController::ShowHighLightDialog(); }
};

}  // namespace

void ServicesRoom::Open() {
  static Dialogs dialogs;
  Screens::Register(&dialogs);
  engine::Button::OnPress([](engine::Button& button) {
    if (!button.sound.empty()) ManagerAudio::PlaySound(button.sound);
  });

  ComponentKind::Add<Adaptation>("Adaptation");
  ComponentKind::Add<AdLoadingDialog>("AdLoadingDialog");
  ComponentKind::Add<BaseDialog>("BaseDialog");
  ComponentKind::Add<BonusDialog>("BonusDialog");
  ComponentKind::Add<DontDestoryCanvas>("DontDestoryCanvas");
  ComponentKind::Add<GDPRDialog>("GDPRDialog");
  ComponentKind::Add<HintIntroductionDialog>("HintIntroductionDialog");
  ComponentKind::Add<Hover>("Hover");
  ComponentKind::Add<LoadingDialog>("LoadingDialog");
  ComponentKind::Add<LoadingScene>("LoadingScene");
  ComponentKind::Add<NamedDialog>("NamedDialog");
  ComponentKind::Add<NoInternetConnectionDialog>("NoInternetConnectionDialog");
  ComponentKind::Add<NotificationManager>("NotificationManager");
  ComponentKind::Add<ShakeNoticeDialog>("ShakeNoticeDialog");
  ComponentKind::Add<ShakeScreen>("ShakeScreen");
  ComponentKind::Add<StayOnScreen>("StayOnScreen");
  ComponentKind::Add<ToastManager>("ToastManager");
  ComponentKind::Add<Upgrade>("Upgrade");
  ComponentKind::Add<UpgradeGameTipDialog>("UpgradeGameTipDialog");
}

}  // namespace game

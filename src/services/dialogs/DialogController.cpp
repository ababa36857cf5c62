#include "services/dialogs/DialogController.h"

#include <fmt/format.h>

#include "base/Json.h"
#include "base/Log.h"
#include "host/PlatformBridge.h"
#include "host/beans/GoldOffer.h"
#include "host/topics/VantorConfig.h"
#include "host/topics/VantorManager.h"
#include "scene/Template.h"
#include "services/dialogs/ManagerDialog.h"
#include "services/dialogs/ManagerToast.h"
#include "services/dialogs/UIManager.h"
#include "services/dialogs/notices/HintIntroductionDialog.h"
#include "services/dialogs/notices/Hover.h"
#include "services/dialogs/notices/NoInternetConnectionDialog.h"
#include "services/dialogs/waiting/AdLoadingDialog.h"
#include "state/AssetTools.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/player/PlayerSwitches.h"

namespace game {

using engine::Json;
using engine::Object;
using engine::Vec2;

namespace {

constexpr std::string_view dialogNames[] = {
    "UpgradeGameTipDialog", "DayCompletedDialog", "AskUserAbilityDialog", "SecondChanceDialog",
    "JourneyGiftDialog",    "BadgesDialog",       "BlockClickDialog"};

constexpr std::string_view gameOver = "Prefabs_Scene3/GameOverDialog";
constexpr std::string_view loadingDialog = "LoadingDialog", adLoadingDialog = "AdLoadingDialog";

void Prepare(std::string_view name, std::string_view address) {
  if (!ManagerDialog::IsExistDialogRes(name))
    ManagerDialog::AddDialog(name, engine::Templates::Find(address));
}

// Replaces a living dialog of that name.
Object* Open(std::string_view name, std::string_view address) {
  Prepare(name, address);
  return ManagerDialog::CreateDialog(name);
}

// The part of it that takes what the dialog is told; null when there is none.
template <class T>
T* Open(std::string_view name, std::string_view address) {
  Object* dialog = Open(name, address);
  T* part = dialog ? dialog->Get<T>() : nullptr;
  if (dialog && !part) {
    engine::Log::Error("{}: its template lacks the component that it is told to open with", name);
    ManagerDialog::DestroyDialog(name, false);
  }
  return part;
}

// Out of a bundle, whose memory is given back when the dialog is gone.
template <class T>
T* OpenFromBundle(std::string_view name, std::string_view path) {
  T* part = Open<T>(name, path);
  if (!part) return nullptr;
  ManagerDialog::RemoveDialogByName(name);
  AssetTools::AddObjCreateByAbToUpdateRelease(ManagerDialog::IsExistDialog(name), path, false);
  return part;
}

template <class T>
void OpenWindow(std::string_view address, std::function<void(T&)> setUp = nullptr) {
  UIManager::Instance().Open<T>(address, std::move(setUp));
}
template <class T>
void OpenBundleWindow(std::string_view path, std::function<void(T&)> setUp) {
  UIManager::Instance().OpenFromBundle<T>(path, std::move(setUp));
}

void HideTipUiMask() {
  if (auto screen = GameGlobals::PlayDialog<dialogs::GameScreen>()) screen->HideTipUiMask();
}

}  // namespace

void DialogController::PreloadDialog() { Prepare(loadingDialog, "Prefabs_Scene3/LoadingDialog"); }

void DialogController::Show(eDialogName dialog) {
  std::string_view name = dialogNames[static_cast<size_t>(dialog)];
  Open(name, name);
}
void DialogController::DestoryDialog(eDialogName dialog) {
  ManagerDialog::DestroyDialog(dialogNames[static_cast<size_t>(dialog)], true);
}

// --- waiting ---

void DialogController::Loading() { Open(loadingDialog, "Prefabs_Scene3/LoadingDialog"); }
void DialogController::HideLoading() { ManagerDialog::DestroyDialog(loadingDialog, true); }

void DialogController::AdLoading(Closed cb) {
  if (auto dialog = Open<AdLoadingDialog>(adLoadingDialog, "Assets/Prefabs_Scene3/AdLoadingDialog.prefab")) {
    dialog->CB = std::move(cb);
  } else if (cb) {
    cb();
  }
}
void DialogController::HideAdLoading() { ManagerDialog::DestroyDialog(adLoadingDialog, true); }

// --- menus and notices ---

void DialogController::ShowSettingsDialog(std::string_view entrance) {
  Reports::Get().TopicEvent("jrypr-1anc2nuzr", "enter_settings");
  Reports::Get().TopicEvent("slqyr-6o51b122k", "enter_settings");
  OpenWindow<dialogs::Settings>("Prefabs_Scene3/SettingsDialog",
                                [&](auto& dialog) { dialog.SetEntrance(entrance); });
}

void DialogController::ShowMainMenuDialog() {
  HideTipUiMask();
  Open("MainMenuDialog", "MainMenuDialog");
}

void DialogController::ShowRateDialog() { Open("RateDialog", "Prefabs_Scene2/RateDialog"); }
void DialogController::ShowGDPRDialog() { Open("GDPRDialog", "GDPRDialog"); }

void DialogController::ShowChatPanel(std::string_view entrance) {
  if (ManagerDialog::IsExistDialog("ChatPanel")) return;
  if (auto dialog = Open<dialogs::Chat>("ChatPanel", "ChatPanel")) dialog->entrance = entrance;
}

void DialogController::ShowNoInternetConnectionDialog(std::string_view source, std::string_view strategy) {
  LogHelper::Log(fmt::format("NoInternetConnection show by {}", source), false);
  constexpr std::string_view name = "NoInternetConnectionDialog";
  if (auto dialog = Open<NoInternetConnectionDialog>(name, name)) dialog->SetParams(source, strategy);
}

void DialogController::ShowNoAdDialog() { Open("NoAdDialog", "Prefabs_Scene3/NoAdDialog"); }

void DialogController::ShowHintIntroductionDialog(Vec2 targetPosition) {
  Reports::Get().Event("Hint_Inform");
  OpenWindow<HintIntroductionDialog>("HintIntroduction",
                                     [&](auto& dialog) { dialog.SetPosition(targetPosition); });
}

void DialogController::ShowHighLightDialog() { Open("HighLightDialog", "HighLightDialog"); }

void DialogController::ShowHover(std::string_view text, Object* parent, int seconds) {
  if (ManagerDialog::IsExistDialog("Hover")) return;
  if (auto hover = Open<Hover>("Hover", "Hover")) {
    hover->ShowText(text, seconds);
    hover->SetParentPosition(parent);
  }
}

void DialogController::ShowShakeNotice() {
  if (PlayerSwitches::WasVibrationTurnedOff()) return;
  if (PlayerProfile::LoginDayNum() + 1 < VantorManager::GetCancelShakeConfig()) return;
  if (!VantorConfig::Instance().GetShakeSwitch()) return;

  PlayerSwitches::SwitchVibration(false);
  std::string notice = VantorManager::GetCancelShakeNotice();
  if (notice == "popup_notice") {
    Open("ShakeNoticeDialog", "Prefabs_Scene3/ShakeNoticeDialog");
  } else if (notice == "toast_notice") {
    if (!ManagerToast::IsExistDialogRes("ShakeToast"))
      ManagerToast::AddDialog("ShakeToast", engine::Templates::Find("Prefabs_Scene3/ShakeToast"));
    ManagerToast::CreateDialog("ShakeToast");
  }
}

// --- the round ---

void DialogController::GameOverDialog() { Open("GameOverDialog", gameOver); }
void DialogController::PrepareGameOverDialog() { engine::Templates::Prepare(gameOver); }
void DialogController::GameOverWithBonusDialog() {
  Open("GameOverWithBonusDialog", "Prefabs_Scene3/GameOverWithBonusDialog");
}
void DialogController::ShowSecondChanceDialog(engine::Answer over) {
  OpenWindow<dialogs::SecondChance>("SecondChanceDialog", [over = std::move(over)](auto& dialog) mutable {
    dialog.over = std::move(over);
  });
}

void DialogController::ShowSpecialGoldDialog(Vec2 position) {
  if (auto dialog = Open<dialogs::SpecialGold>("SpecialGoldDialog", "Prefabs_Scene3/SpecialGoldDialog"))
    dialog->StartShow(position);
  const GameStatus& round = GameGlobals::CurGameStatus;
  if (round.SpecialGold == 0)
    Reports::Get().FirstGameEvent("FirstGoldDialog", Json::Object({{"EliminateNum", round.RemoveNumber}}));
}

void DialogController::ShowSecondGoldDialog() {
  bool withBoard = VantorConfig::Instance().GoldBlockTriggerConfig()->AdSubsequentReward.second_popup_type ==
                   "second_popup_with_board";
  Open("SecondSpecialGoldDialog",
       withBoard ? "Prefabs_Scene3/SecondSpecialGoldDialog1" : "Prefabs_Scene3/SecondSpecialGoldDialog2");
}

void DialogController::RemoveB43221Dialog() {
  Object* dialog = ManagerDialog::IsExistDialog("B43221Dialog");
  if (auto offer = dialog ? dialog->Get<dialogs::RemovableOffer>() : nullptr) offer->CheckRemove();
}

void DialogController::ShowBonusWinDialog() {
  PlayerProfile::IsMoveLocked = true;
  Open("BonusWinDialog", "Prefabs_Scene4/BonusWinDialog");
}
void DialogController::ShowBonusOverDialog() {
  PlayerProfile::IsMoveLocked = true;
  Open("BonusOverDialog", "Prefabs_Scene4/BonusOverDialog");
}
void DialogController::ShowBonusGameHintDialog() {
  Open("BonusGameHintDialog", "Prefabs_Scene4/BonusGameHintDialog");
}
void DialogController::ShowBonusPauseDialog() {
  PlayerProfile::IsMoveLocked = true;
  Open("BonusPauseDialog", "Prefabs_Scene4/BonusPauseDialog");
}

// --- best scores ---

void DialogController::ShowBestScoreEffect(BestScoreType type, Closed closeCb) {
  constexpr std::string_view address = "Assets/BestScore/Prefab/BestScoreEffect.prefab";
  if (auto effect = Open<dialogs::BestScoreEffect>("BestScoreEffect", address)) {
    effect->ShowAnimation(type, std::move(closeCb));
  } else if (closeCb) {
    closeCb();
  }
}

void DialogController::ShowBestScoreTarget(BestScoreType type, int score, Closed closeCb) {
  constexpr std::string_view address = "Assets/BestScore/Prefab/BestScoreTarget.prefab";
  if (auto target = Open<dialogs::BestScoreTarget>("BestScoreTarget", address)) {
    target->SetScoreTypeAndCloseCallback(type, score, std::move(closeCb));
  } else if (closeCb) {
    closeCb();
  }
}

void DialogController::ShowBestScoreDetailDialog() {
  Open("BestScoreDetailsDialog", "Assets/BestScore/Prefab/BestScoreDetailsDialog.prefab");
}

// --- collections ---

void DialogController::ShowCollectionDialog(ECollectionType type, std::string_view openEntrance) {
  OpenBundleWindow<dialogs::Collection>(
      "Assets/AssetBundleGroup/Collection/Common/Prefabs/CollectionDialog.prefab",
      [&](auto& dialog) { dialog.SetOpenType(type, openEntrance); });
}
void DialogController::ShowBackGroundSelectionDialog(int backGroundId, ESelectDialogType type) {
  OpenBundleWindow<dialogs::BackGroundSelection>(
      "Assets/AssetBundleGroup/Collection/Common/Prefabs/BackGroundSelectionDialog.prefab",
      [&](auto& dialog) { dialog.RefreshUI(backGroundId, type); });
}
void DialogController::ShowGiftDescriptionDialog(int giftId) {
  OpenBundleWindow<dialogs::GiftDescription>(
      "Assets/AssetBundleGroup/Collection/Common/Prefabs/GiftDescriptionDialog.prefab",
      [&](auto& dialog) { dialog.RefreshUI(giftId); });
}

// --- the daily challenge and the journey ---

void DialogController::ShowLevelSystemDialog() {
  Open("PickLevelDialog", "Assets/LevelSystem/Prefabs/PickLevelDialog.prefab");
}
void DialogController::ShowLevelOverDialog(bool isSuccessed) {
  constexpr std::string_view address = "Assets/LevelSystem/Prefabs/LevelOverDialog.prefab";
  if (auto dialog = Open<dialogs::LevelOver>("LevelOverDialog", address)) dialog->SetUI(isSuccessed);
}
void DialogController::ShowJourneyMapDialog(std::string_view entrance) {
  OpenBundleWindow<dialogs::JourneyMap>(
      "Assets/AssetBundleGroup/Journey/Common/Resource/Prefabs/JourneyMapDialog.prefab",
      [&](auto& dialog) { dialog.SendShowToEs(entrance); });
}
void DialogController::ShowJourneyOpenDialog(int journeyId) {
  OpenBundleWindow<dialogs::JourneyOpen>(
      "Assets/AssetBundleGroup/Journey/Common/Resource/Prefabs/JourneyOpenDialog.prefab",
      [&](auto& dialog) { dialog.SetUI(journeyId); });
}
void DialogController::ShowJourneyIntroDialog(bool isCanClose) {
  OpenBundleWindow<dialogs::JourneyIntro>(
      "Assets/AssetBundleGroup/Journey/Common/Resource/Prefabs/JourneyIntroDialog.prefab",
      [&](auto& dialog) { dialog.isCanClose = isCanClose; });
}
void DialogController::ShowJourneySettlementDialog(bool isCompleted) {
  OpenBundleWindow<dialogs::JourneySettlement>(
      "Assets/AssetBundleGroup/Journey/Common/Resource/Prefabs/JourneySettlementDialog.prefab",
      [&](auto& dialog) { dialog.Init(isCompleted); });
}
void DialogController::ShowJourneyGiftDialog(int id, Closed closeCallback) {
  OpenBundleWindow<dialogs::JourneyGift>(
      "Assets/AssetBundleGroup/MiniGame/Common/Prefab/MiniGameGiftDialog.prefab", [&](auto& dialog) {
        dialog.RefreshUI(id);
        dialog.closeCallback = std::move(closeCallback);
      });
}

// --- mini games ---

void DialogController::ShowMiniGameDialog(std::string_view entrance) {
  HideTipUiMask();
  MiniGames::Get().OpenedFrom(entrance);
  ShowMiniGameCenterDialog();
  Reports::Get().EventWithMiniGameState("minigames_list_show",
                                        Json::Object({{"list_type", "main_list"}, {"open_type", entrance}}));
}

void DialogController::ShowMiniGameCenterDialog() { Open("MiniGameCenter", "MiniGame/MiniGameCenter"); }
void DialogController::ShowFirstMiniGameDialog() { Open("FirstMiniGame", "MiniGame/FirstMiniGame"); }
void DialogController::ShowMiniGameLockDialog() { Open("MiniGameLockDialog", "MiniGame/MiniGameLockDialog"); }

void DialogController::ShowMiniGameNotice() {
  HideTipUiMask();
  Open("MiniGameNotice", "Assets/Prefabs_MiniGame/Dialog/MinigameNotice.prefab");
}

void DialogController::ShowMiniGameIntroDialog(MiniGameType type, Closed endCallback,
                                               bool canCloseWhenPlaying) {
  struct Intro {
    std::string_view game, address;
  };
  static constexpr Intro intros[] = {
      {"Wc", "Assets/AssetBundleGroup/MiniGame/Wc/Resource/Prefab/WCIntroDialog.prefab"},
      {"Laser", "Assets/AssetBundleGroup/MiniGame/Laser/Resource/Prefab/LaserIntroDialog.prefab"},
      {"Game3D", "Assets/AssetBundleGroup/MiniGame/Game3D/Resource/Prefab/Game3DIntroDialog.prefab"},
      {"SaveCar", "Assets/AssetBundleGroup/MiniGame/SaveCar/Resource/Prefab/SaveCarIntroDialog.prefab"},
      {"FireFighting",
       "Assets/AssetBundleGroup/MiniGame/FireFighting/Resource/Prefabs/FireFightingIntroDialog.prefab"}};
  size_t place = static_cast<size_t>(type) - 1;
  const Intro& intro = intros[place < std::size(intros) ? place : 0];

  std::string name = fmt::format("MiniGameIntroDialog{}", intro.game);
  if (auto dialog = OpenFromBundle<dialogs::MiniGameIntro>(name, intro.address)) {
    dialog->closeCallback = std::move(endCallback);
    dialog->dialogName = name;
    dialog->isCanClose = canCloseWhenPlaying;
  } else if (endCallback) {
    endCallback();
  }
}

void DialogController::ShowMiniGameSkillDescription(const MiniGameSkillDescriptionData& data,
                                                    Closed closeCallback) {
  constexpr std::string_view address =
      "Assets/AssetBundleGroup/MiniGame/Common/Prefab/MiniGameSkillDescription.prefab";
  if (auto dialog = OpenFromBundle<dialogs::MiniGameSkillDescription>("MiniGameSkillDescription", address)) {
    dialog->closeCallback = std::move(closeCallback);
    dialog->ShowDescription(data);
  } else if (closeCallback) {
    closeCallback();
  }
}

void DialogController::ShowMiniGameScoreDialog(bool isWin, int remaining) {
  constexpr std::string_view address =
      "Assets/AssetBundleGroup/MiniGame/Common/Prefab/MiniGameScoreDialog.prefab";
  if (auto dialog = OpenFromBundle<dialogs::MiniGameScore>("MiniGameScoreDialog", address))
    dialog->SetContent(isWin, remaining);
}

}  // namespace game

#pragma once
#include <functional>
#include <string_view>

#include "base/Vec.h"
#include "scene/Object.h"
#include "services/dialogs/DialogSetups.h"

namespace game {

enum class MiniGameType;

// Opens every dialog, notice and bubble of the game. Callers say what they want shown and go on; where its
// template lies and what else has to happen is known here alone. A dialog that can't be shown counts as
// closed at once, so nobody waits for it.
class DialogController {
 public:
  enum class eDialogName {
    UpgradeGameTipDialog,
    DayCompletedDialog,
    AskUserAbilityDialog,
    SecondChanceDialog,
    JourneyGiftDialog,
    BadgesDialog,
    BlockClickDialog,
  };
  using Closed = std::function<void()>;

  static void PreloadDialog();  // at start-up: the waiting sign, which must be there at once
  static void Show(eDialogName dialog);
  static void DestoryDialog(eDialogName dialog);

  // --- waiting ---
  static void Loading();
  static void HideLoading();
  static void AdLoading(Closed cb);  // called when the player has seen that an ad is coming
  static void HideAdLoading();

  // --- menus and notices ---
  static void ShowSettingsDialog(std::string_view entrance);
  static void ShowMainMenuDialog();
  static void ShowRateDialog();
  static void ShowGDPRDialog();
  static void ShowChatPanel(std::string_view entrance);
  static void ShowNoInternetConnectionDialog(std::string_view source, std::string_view strategy);
  static void ShowNoAdDialog();
  static void ShowHintIntroductionDialog(engine::Vec2 targetPosition);
  static void ShowHighLightDialog();
  static void ShowHover(std::string_view text, engine::Object* parent, int seconds = 1);
  // Vibration goes off by itself, once, when the player has been around long enough.
  static void ShowShakeNotice();

  // --- the round ---
  static void GameOverDialog();
  static void PrepareGameOverDialog();  // while the board turns grey
  static void GameOverWithBonusDialog();
  static void ShowSecondChanceDialog(engine::Answer over);
  static void ShowSpecialGoldDialog(engine::Vec2 position);
  static void ShowSecondGoldDialog();
  static void RemoveB43221Dialog();
  static void ShowBonusWinDialog();
  static void ShowBonusOverDialog();
  static void ShowBonusGameHintDialog();
  static void ShowBonusPauseDialog();

  // --- best scores ---
  static void ShowBestScoreEffect(BestScoreType type, Closed closeCb);
  static void ShowBestScoreTarget(BestScoreType type, int score, Closed closeCb);
  static void ShowBestScoreDetailDialog();

  // --- collections ---
  static void ShowCollectionDialog(ECollectionType type, std::string_view openEntrance);
  static void ShowBackGroundSelectionDialog(int backGroundId, ESelectDialogType type);
  static void ShowGiftDescriptionDialog(int giftId);

  // --- the daily challenge and the journey ---
  static void ShowLevelSystemDialog();
  static void ShowLevelOverDialog(bool isSuccessed);
  static void ShowJourneyMapDialog(std::string_view entrance);
  static void ShowJourneyOpenDialog(int journeyId);
  static void ShowJourneyIntroDialog(bool isCanClose);
  static void ShowJourneySettlementDialog(bool isCompleted);
  static void ShowJourneyGiftDialog(int id, Closed closeCallback);

  // --- mini games ---
  static void ShowMiniGameDialog(std::string_view entrance);
  static void ShowMiniGameCenterDialog();
  static void ShowFirstMiniGameDialog();
  static void ShowMiniGameLockDialog();
  static void ShowMiniGameNotice();
  static void ShowMiniGameIntroDialog(MiniGameType type, Closed endCallback, bool canCloseWhenPlaying);
  static void ShowMiniGameSkillDescription(const MiniGameSkillDescriptionData& data, Closed closeCallback);
  static void ShowMiniGameScoreDialog(bool isWin, int remaining);
};

}  // namespace game

#include "menus/MenusRoom.h"

#include "menus/calendar/DailyPages.h"
#include "menus/chat/ChatPanel.h"
#include "menus/chat/ChatTrial.h"
#include "menus/chat/LinkTaps.h"
#include "menus/collections/BadgesDialog.h"
#include "menus/collections/CollectionCard.h"
#include "menus/collections/CollectionDialog.h"
#include "menus/highlight/HighLightDialog.h"
#include "menus/home/HomePage.h"
#include "menus/home/MainMenuDialog.h"
#include "menus/home/MenuGroup.h"
#include "menus/home/MenuStrip.h"
#include "menus/home/ModeItem.h"
#include "menus/journey/JourneyPages.h"
#include "menus/level/GoalCounter.h"
#include "menus/level/GoalEntry.h"
#include "menus/level/LevelTuning.h"
#include "menus/offers/OffersRoom.h"
#include "menus/rating/RateDialog.h"
#include "menus/result/DailyShortcut.h"
#include "menus/result/GameOverDialog.h"
#include "menus/result/GameOverNoticeItem.h"
#include "menus/result/MiniGameShortcut.h"
#include "menus/result/SecondChanceDialog.h"
#include "menus/score/BestScoreDetailsDialog.h"
#include "menus/score/BestScoreEffect.h"
#include "menus/score/BestScoreTargetDialog.h"
#include "menus/score/NewScoreGroup.h"
#include "menus/score/ScoreGroup.h"
#include "menus/settings/RestartQuestion.h"
#include "menus/settings/SettingsDialog.h"
#include "menus/shortcuts/BoardWays.h"
#include "menus/shortcuts/ShortcutSign.h"
#include "menus/themes/AskUserAbilityDialog.h"
#include "menus/themes/BackGroundSelectionDialog.h"
#include "services/dialogs/DialogController.h"

namespace game {

void MenusRoom::Open() {
  engine::ComponentKind::Add<BestScoreTitle, BoardWays, ChatTrial, DailyCard, DailyShortcut, GoalCounter,
                             GoalEntry, HomeGuide, JourneyCard, LevelProgress, LevelTuning, LinkTaps,
                             MenuStrip, MiniGameEntry, MiniGameShortcut, MiniGamesCard, ModeItem,
                             NewScoreGroup, RestartQuestion, ShortcutSign, SwitchLine>();
  engine::ComponentKind::Add<GameOverNoticeItem, MenuGroup, ScoreGroup>();  // for boards that want them
  OffersRoom::Open();
  DailyPages::Open();
  engine::ComponentKind::Add<CollectionCard>();
  DialogController::Add<BadgesDialog>("BadgesDialog");
  DialogController::Add<CollectionDialog>(
      "Assets/AssetBundleGroup/Collection/Common/Prefabs/CollectionDialog.prefab");
  JourneyPages::Open();
  DialogController::Add<BestScoreDetailsDialog>("Assets/BestScore/Prefab/BestScoreDetailsDialog.prefab");
  DialogController::Add<BestScoreEffect>("Assets/BestScore/Prefab/BestScoreEffect.prefab");
  DialogController::Add<BestScoreTargetDialog>("Assets/BestScore/Prefab/BestScoreTarget.prefab");
  DialogController::Add<GameOverDialog>("Prefabs_Scene3/GameOverDialog");
  DialogController::Add<HomePage>("HomePage");
  DialogController::Add<AskUserAbilityDialog>("AskUserAbilityDialog");
  DialogController::Add<BackGroundSelectionDialog>(
      "Assets/AssetBundleGroup/Collection/Common/Prefabs/BackGroundSelectionDialog.prefab");
  DialogController::Add<ChatPanel>("ChatPanel");
  DialogController::Add<HighLightDialog>("HighLightDialog");
  DialogController::Add<MainMenuDialog>("MainMenuDialog");
  DialogController::Add<RateDialog>("Prefabs_Scene2/RateDialog");
  DialogController::Add<SecondChanceDialog>("SecondChanceDialog");
  DialogController::Add<SettingsDialog>("Prefabs_Scene3/SettingsDialog");
}

}  // namespace game

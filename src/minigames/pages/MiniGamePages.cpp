#include "minigames/pages/MiniGamePages.h"

#include <fmt/format.h>

#include "minigames/pages/MiniGameCard.h"
#include "minigames/pages/MiniGameCenter.h"
#include "minigames/pages/MiniGameDialogs.h"
#include "minigames/pages/MiniGameEditor.h"
#include "minigames/pages/MiniGameNotice.h"
#include "minigames/pages/MiniGameScoreDialog.h"
#include "services/dialogs/DialogController.h"
#include "state/MiniGameFacts.h"

namespace game {

void MiniGamePages::Open() {
  engine::ComponentKind::Add<CardRow, LevelTrack, MiniGameCard, OpenMiniGame>();
  DialogController::Add<MiniGameCenter>("MiniGame/MiniGameCenter");
  DialogController::Add<MiniGameLockDialog>("MiniGame/MiniGameLockDialog");
  DialogController::Add<MiniGameNotice>("MiniGameNotice");
  DialogController::Add<MiniGameEditor>("Assets/Prefabs_MiniGame/Edit/GameEditorUI", "MiniGameEditorPanel");
  constexpr std::string_view common = "Assets/AssetBundleGroup/MiniGame/Common/Prefab";
  DialogController::Add<MiniGameScoreDialog>(fmt::format("{}/MiniGameScoreDialog", common));
  DialogController::Add<MiniGameSkillDescription>(fmt::format("{}/MiniGameSkillDescription", common));
  for (MiniGameType game : everyMiniGame)
    DialogController::Add<MiniGameIntroDialog>(fmt::format("{}/MiniGameIntroDialog", common),
                                               KeyOf("MiniGameIntroDialog", game));
}

}  // namespace game

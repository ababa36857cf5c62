#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "base/Answer.h"
#include "base/Vec.h"
#include "state/records/BestScoreType.h"

namespace game {

struct MiniGameSkillDescriptionData;

enum class ECollectionType { none, badge, wallpaper };
enum class ESelectDialogType { None, Guide, Collect, Select, Preview };

// What a dialog is told when it opens. The dialogs themselves live in the rooms above; each derives from its
// interface here, so that anybody can open it:
//
//   class SettingsDialog : public BaseDialog, public dialogs::Settings { ... };
namespace dialogs {

struct Setup {
  virtual ~Setup() = default;
};

struct Settings : Setup {
  virtual void SetEntrance(std::string_view entrance) = 0;
};
struct SecondChance : Setup {
  engine::Answer over;  // the round waits for it
};
struct SpecialGold : Setup {
  virtual void StartShow(engine::Vec2 position) = 0;
};
struct Chat : Setup {
  std::string entrance;
};
struct RemovableOffer : Setup {
  virtual void CheckRemove() = 0;
};

// --- best scores ---
struct BestScoreEffect : Setup {
  virtual void ShowAnimation(BestScoreType type, std::function<void()> closed) = 0;
};
struct BestScoreTarget : Setup {
  virtual void SetScoreTypeAndCloseCallback(BestScoreType type, int score, std::function<void()> closed) = 0;
};

// --- collections ---
struct Collection : Setup {
  virtual void SetOpenType(ECollectionType type, std::string_view entrance) = 0;
};
struct BackGroundSelection : Setup {
  virtual void RefreshUI(int id, ESelectDialogType type) = 0;
};
struct GiftDescription : Setup {
  virtual void RefreshUI(int id) = 0;
};

// --- the daily challenge and the journey ---
struct LevelOver : Setup {
  virtual void SetUI(bool isSuccessed) = 0;
};
struct JourneyGift : Setup {
  std::function<void()> closeCallback;
  virtual void RefreshUI(int id) = 0;
};
struct JourneyMap : Setup {
  virtual void SendShowToEs(std::string_view entrance) = 0;
};
struct JourneySettlement : Setup {
  virtual void Init(bool isCompleted) = 0;
};
struct JourneyOpen : Setup {
  virtual void SetUI(int journeyId) = 0;
};
struct JourneyIntro : Setup {
  bool isCanClose = true;
};

// --- mini games ---
struct MiniGameScore : Setup {
  virtual void SetContent(bool isWin, int remaining) = 0;
};
struct MiniGameSkillDescription : Setup {
  std::function<void()> closeCallback;
  virtual void ShowDescription(const MiniGameSkillDescriptionData& data) = 0;
};
struct MiniGameIntro : Setup {
  std::function<void()> closeCallback;
  std::string dialogName;  // under which it closes itself
  bool isCanClose = true;
};

// The game's own screen, which a dialog may find in its way.
struct GameScreen : Setup {
  virtual void HideTipUiMask() = 0;
};

}  // namespace dialogs
}  // namespace game

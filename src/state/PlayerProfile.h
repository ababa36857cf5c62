#pragma once
#include <string>

#include "app/Lasting.h"
#include "base/Fields.h"
#include "state/player/GuideProgress.h"
#include "state/player/LoginDays.h"
#include "state/player/OfferFigures.h"
#include "state/player/PlayerAbility.h"
#include "state/player/PlayerScores.h"
#include "state/player/RatePrompt.h"
#include "state/player/ScreenMemory.h"

namespace game {

// Everything the game knows about its player. It is loaded once, while the game starts, then read from
// memory; each change is stored at once and lasts from the next ManagerLocalData::SaveData on.
class PlayerProfile : public PlayerScores,
                      public LoginDays,
                      public GuideProgress,
                      public PlayerAbility,
                      public OfferFigures,
                      public RatePrompt,
                      public ScreenMemory {
 public:
  static void Load();
  static void CountRound();  // the finished one, into the totals of a life, the day and the rating prompt
  // A new day begins for everything that is counted by the day, also in the middle of a game that is never
  // closed.
  static void UpdateActiveDay();

  // Under which names other services know the player; "" when there is none.
  static std::string CustomerUserIdAndType();
  static std::string NewCustomerUserId();
  static std::string NewCustomerUserIdType();

  inline static int RoundStartSlideNumber = 0;  // the round's slides when it was started or gone on with
  inline static bool NotifyPermission = false;  // the phone lets the game send notices
  inline static bool IsMoveLocked = false;      // a mini game's opening runs: no slide yet

  Fields(RoundStartSlideNumber, NotifyPermission, IsMoveLocked, PendingRoundStartFrom)

 private:
  static void LoadCustomerIds();
};

inline const bool profileIsRemembered = FirstValues<PlayerProfile>::Remember();

}  // namespace game

#include "menus/offers/LongBlockBadge.h"

#include "board/round/DangerOffers.h"
#include "board/round/MoveHints.h"
#include "screen/board/LongBlockRescue.h"
#include "screen/effects/EffectController.h"
#include "screen/effects/RescueEffects.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Ads.h"

namespace game {

using engine::Ref;

bool LongBlockBadge::Operate(std::string_view operation, std::string_view) {
  if (operation != "ad") return false;
  auto rescue = Owner().GetAbove<LongBlockRescue>();
  DangerOffers& offers = DangerOffers::Current();
  if (!rescue || offers.isBlocked || !std::exchange(offers.isArmed, false)) return true;
  GameGlobals::Round.rescues.badge.isTaken = true;
  MoveHints::Instance().WaitAnew();
  rescue->Owner().Get<EffectController>()->Get<RescueEffects>().HideOffer();
  auto end = [rescue = Ref(rescue)](bool isRewarded) {
    if (rescue) rescue->OneBlockEarned(isRewarded);
  };
  Ads::Get().PlayVideo(
      VideoReward::LongBlock, [end] { end(true); }, [end] { end(false); });
  GameGlobals::Round.Store();
  ManagerLocalData::SaveData();
  return true;
}

}  // namespace game

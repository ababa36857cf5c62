#include "board/Requests.h"
#include "board/clears/GoldOffer.h"
#include "board/round/OneVoice.h"
#include "menus/offers/GoldDialog.h"
#include "screen/board/BlockItem.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/GoldLightning.h"
#include "services/dialogs/DialogController.h"
#include "state/neighbours/Ads.h"
#include "state/store/StoredValue.h"

namespace game {

using namespace engine;

namespace {

constexpr float secondDelay = 1, dialogSeconds = 0.15f;
constexpr Stored<int> isExplained{"GOLD_BLOCK_EXPLAINED"};

// Asks the player about a gold block. When he doesn't want it, its lightning goes first. Where no video pays
// for it, gold only explains itself, once, and then simply does its work.
class GoldOffers : public BlockEffect {
 public:
  void Show(const OfferGold& offer, Choice choice) {
    auto decided = [stage = Ref(&Stage()), choice](bool isTaken) mutable {
      if (isTaken) choice.Yes();
      if (!stage) return;
      // Nothing happens before the dialog is out of sight.
      isTaken ? stage->After(dialogSeconds, [choice] {})
              : stage->Get<GoldLightning>().Withdraw(Answer([choice] {}));
    };
    BlockItem* gold = BlockAt(offer.gold);
    if (!gold) return decided(false);
    if (isExplained.Get() == 0) {
      OneVoice::Interrupt();
      isExplained.Set(1);
    } else if (!Ads::Get().HasVideos()) {
      return decided(true);
    }
    Vec2 place = gold->Owner().ToScreen() * gold->Owner().Rect().Center();
    if (!DialogController::OpenAs<GoldDialog>("SpecialGoldDialog", VideoReward::GoldBlock, place,
                                              GoldDialog::Decided(decided)))
      decided(false);
  }

  void Show(const OfferMoreGold&, Choice choice) {
    bool isSmall = goldOffer->second.dialog == "second_popup_with_board";
    Stage().After(secondDelay, [choice, isSmall] {
      DialogController::OpenAs<GoldDialog>(isSmall ? "SecondSpecialGoldDialog1" : "SecondSpecialGoldDialog2",
                                           VideoReward::SecondGoldBlock, Vec2(),
                                           GoldDialog::Decided([choice](bool isTaken) mutable {
                                             if (isTaken) choice.Yes();
                                           }));
    });
  }
};

const Shows<GoldOffers, OfferGold, OfferMoreGold> shows;

}  // namespace

}  // namespace game

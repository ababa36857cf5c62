#include "board/Requests.h"
#include "board/clears/GoldOffer.h"
#include "board/round/OneVoice.h"
#include "menus/offers/GoldDialog.h"
#include "screen/board/BlockItem.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/GoldLightning.h"
#include "services/dialogs/DialogController.h"

namespace game {

using namespace engine;

namespace {

constexpr float secondDelay = 1, dialogSeconds = 0.15f;

// Asks the player about a gold block. When he doesn't want it, its lightning goes first.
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
    OneVoice::Interrupt();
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

#include "menus/offers/DangerStrip.h"

#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "board/round/DangerOffers.h"
#include "canvas/Canvas.h"
#include "motion/Tween.h"
#include "screen/board/LongBlockRescue.h"
#include "screen/effects/BlockEffect.h"
#include "services/dialogs/DialogController.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Ads.h"

namespace game {

using namespace engine;

namespace {

constexpr float slideSeconds = 0.5f, pulseSeconds = 1, faint = 100 / 255.f;
constexpr int patience = 3;  // slides

class DangerOffer : public BlockEffect {
 public:
  void Show(const WarnOfTop&) {
    if (!DangerOffers::Current().hasStrip || !CurrentBoard::IsAtTop() ||
        GameGlobals::Round.rescues.strip.isTaken || !Ads::Get().IsVideoReady())
      return;
    DialogController::Open<DangerStrip>(
        DangerStrip::Rescue([rescue = Ref(&Owner().GetOrAdd<LongBlockRescue>())](bool isRewarded) {
          if (rescue) rescue->AllBlocksEarned(isRewarded);
        }));
  }
};
const Shows<DangerOffer, WarnOfTop> shows;

}  // namespace

int DangerStrip::SlidesSince() const { return GameGlobals::Round.slides - _openedAt; }

void DangerStrip::Opened(Rescue rescue) {
  _rescue = std::move(rescue);
  _openedAt = GameGlobals::Round.slides;
  auto canvas = Owner().GetAbove<Canvas>();
  if (content) {
    Vec2 home = content->Position();
    content->SetPosition({home.x - (canvas ? canvas->Size().x : content->Size().x), home.y});
    Start(Tween::MoveX(*content, home.x, slideSeconds));
  }
  if (!warning) return;
  warning->alpha = faint;
  Start(Tween::Fade(*warning, 1, pulseSeconds).After(slideSeconds).ThereAndBack().Endless().Unscaled());
}

bool DangerStrip::Operate(std::string_view operation, std::string_view) {
  bool isCheck = operation == "check_remove";
  if (operation == "ad") Take();
  if (operation == "close") Ads::Get().LoadBanner();
  if (operation == "close" || (isCheck && (SlidesSince() >= patience || SlidesSince() < 0))) Close();
  return operation == "ad" || operation == "close" || isCheck;
}

void DangerStrip::Take() {
  if (!std::exchange(DangerOffers::Current().isArmed, false)) return;
  RoundStatus& round = GameGlobals::Round;
  round.rescues.strip.isTaken = true;
  round.rescues.strip.takenAt = SlidesSince();
  round.Store();
  ManagerLocalData::SaveData();
  Ads::Get().PlayVideo(
      VideoReward::DangerStrip, [rescue = _rescue] { rescue(true); }, [rescue = _rescue] { rescue(false); });
  Close();
}

}  // namespace game

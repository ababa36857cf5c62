#include "menus/result/SecondChanceDialog.h"

#include <algorithm>

#include "base/Clock.h"
#include "board/round/SecondChanceController.h"
#include "board/round/VideoOffer.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Object;
using engine::Task;
using engine::Tween;

void SecondChanceDialog::Created() {
  _countDownSeconds = SecondChanceController::Instance().GetCountDownSeconds();
  _adEntrance = SecondChanceController::Instance().AdEntrance();
  countDownText->Say(std::to_string(_countDownSeconds));
  countDownEff->Hide();
  ShowRing(0);
  VideoOffer::Shown(_adEntrance);
}

void SecondChanceDialog::Shown() { Run(CountDown()); }

Task<> SecondChanceDialog::CountDown() {
  for (int left = _countDownSeconds; left >= 0; --left) {
    ShowNumber(left);
    co_await engine::UnscaledSeconds(1);
  }
  if (!SecondChanceController::Instance().IsAutoClose()) co_return;
  Reports::Get().VideoOfferShown(SecondChanceController::offerName, false);
  Close();
}

void SecondChanceDialog::ShowNumber(int number) {
  countDownText->Say(std::to_string(number));
  countDownEff->Hide();
  Object& text = countDownText->Owner();
  Start(Tween::Row(&text)
            .Next(Tween::Scale(text, 1.2f, 0.5f))
            .Next(Tween::Scale(text, 1, 0.2f))
            .Call([this] {
              ManagerAudio::PlaySound("reward_popup_count_down");
              countDownEff->Show();
            })
            .Unscaled()
            .Named("second chance"));
}

void SecondChanceDialog::EachFrame(double seconds) {
  if (_isDecided) return;
  _elapsed += seconds;
  ShowRing(static_cast<float>(std::min(_elapsed / (_countDownSeconds + 1), 1.0)));
}

void SecondChanceDialog::ShowRing(float share) {
  progressImage->share = share;
  ringEnd->place.turn = -360 * share;
}

bool SecondChanceDialog::Operate(std::string_view operation, std::string_view) {
  if (operation == "play_on") {
    OnPlayButtonClick();
  } else if (operation == "close") {
    OnCloseButtonClick();
  } else {
    return false;
  }
  return true;
}

void SecondChanceDialog::OnPlayButtonClick() {
  if (std::exchange(_isDecided, true)) return;
  StopRoutines();
  engine::Tweens::Stop("second chance");
  SecondChanceController::Instance().TakeOffer();
  if (!VideoOffer::Accept(_adEntrance)) return Close();
  engine::Ref dialog(this);
  Ads::Get().PlayVideo(
      VideoReward::SecondChance,
      [dialog] {
        if (dialog) dialog->GoOn();
      },
      [dialog] {
        if (dialog) dialog->Close();
      });
}

// The offer ends when the rows are gone.
void SecondChanceDialog::GoOn() {
  ManagerAudio::ResumeBgm();
  SecondChanceController::Instance().SecondChance(std::exchange(over, {}));
  Close();
}

void SecondChanceDialog::OnCloseButtonClick() {
  if (std::exchange(_isDecided, true)) return;
  SecondChanceController::Instance().RefuseOffer();
  Close();
}

void SecondChanceDialog::Close() {
  _isDecided = true;
  StopRoutines();
  engine::Tweens::Stop("second chance");
  NamedDialog::Close();
  over.Done();
}

}  // namespace game

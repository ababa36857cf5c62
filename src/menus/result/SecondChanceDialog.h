#pragma once
#include <string>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// The stack has reached the top, but for a video a wave sweeps the highest rows away and the round goes on.
// The player has a few seconds to decide; the round waits for the end of this offer, however it ends.
class SecondChanceDialog : public NamedDialog {
 public:
  engine::Ref<engine::Label> countDownText;
  engine::Ref<engine::Object> countDownEff;  // a small wave round the number, each second
  engine::Ref<engine::Image> progressImage;  // a ring that closes as the time runs out
  engine::Ref<engine::Object> ringEnd;       // turns with the ring's end
  Fields(content, isNeedShowAnim, animType, countDownText, countDownEff, progressImage, ringEnd)

  static constexpr bool staysWhenOpenedAgain = true;

  void Created() override;
  void Shown() override;
  void EachFrame(double seconds) override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "play_on", "close"

 private:
  engine::Task<> CountDown();
  void ShowNumber(int number);
  void ShowRing(float share);
  void OnPlayButtonClick();
  void OnCloseButtonClick();
  void GoOn();
  void Close();  // the round is lost unless it has been told otherwise

  std::string _adEntrance;
  int _countDownSeconds = 0;
  double _elapsed = 0;
  bool _isDecided = false;
};

}  // namespace game

#pragma once
#include <string_view>
#include <vector>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "motion/Skeleton.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// Asks how the player likes the game. Kip's face shows each number of stars. Many of them lead to the shop's
// page, few to the feedback chat; the remote configuration says how many are many.
class RateDialog : public NamedDialog {
 public:
  std::vector<engine::Ref<engine::Image>> stars;
  engine::Ref<engine::Image> emoji;
  engine::Ref<engine::Skeleton> animationEmoji;
  engine::Ref<engine::Object> hand;  // sweeps over the stars until one is chosen
  engine::Ref<engine::Object> rateButton, feedBackButton, grayButton;
  engine::Ref<engine::Label> textTitle, text1, text2, OkBtnTxt, NoBtnTxt;
  engine::Ref<engine::Label> toast;
  Fields(stars, emoji, animationEmoji, hand, rateButton, feedBackButton, grayButton, textTitle, text1, text2,
         OkBtnTxt, NoBtnTxt, toast)

  void Started() override;
  void EachFrame(double) override;
  void Destroyed() override;
  // "1" to "5", "rate", "noThx", "feedBack"
  bool Operate(std::string_view operation, std::string_view argument) override;

 private:
  void SayRemoteTexts();
  void LightStars(int count);
  void ChooseStar(int star);
  void ShowButton(const engine::Ref<engine::Object>& button);
  bool LeadsToShop() const;
  void Rate();
  void GoToShop();
  engine::Task<> ReviewHere();
  engine::Task<> AskForStar();
  void Report(bool leadsToShop) const;

  int _starNum = 0;
  int _asking = 0;
  bool _isFeedbackClick = false, _wasReviewed = false;
};

}  // namespace game

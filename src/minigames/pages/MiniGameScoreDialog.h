#pragma once
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "menus/journey/SkipOffer.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// The end of a round of a mini game: how it went, and the next one. A level on the journey leads back to the
// map when it is won, and can be skipped after some failures.
class MiniGameScoreDialog : public NamedDialog {
 public:
  engine::Ref<engine::Image> picture;
  engine::Ref<engine::Label> title, time, line, onText;
  engine::Ref<engine::Object> onButton, skipButton, videoMark;
  Fields(picture, title, time, line, onText, onButton, skipButton, videoMark)

  void Opened(std::string_view word);  // "won 12" or "lost 12", with the seconds that were left
  void Started() override;
  void Shown() override;
  void Hidden() override;
  // "click" for the next round, "close" for the way back, "skip"
  bool Operate(std::string_view operation, std::string_view argument) override;

  // So many of a hundred players take longer. Nobody knows them: it is a guess that goes by the time alone.
  static int SlowerPlayers(int seconds);

 private:
  void ShowLine();
  std::string_view OnWords() const;
  void Skip();
  void PlayAgain();
  void GoBack();

  bool _isWon = false, _isLeaving = false;
  int _left = 0;
  SkipOffer _skip;
};

}  // namespace game

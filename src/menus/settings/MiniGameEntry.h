#pragma once
#include <string>
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "modes/minigames/MiniGameHub.h"

namespace game {

// A mini game that can be played from here: a tap begins it, and first fetches what is missing of it. In the
// settings a small word says now and then that it is new.
class MiniGameEntry : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Image> picture;
  std::string kind = "emblem";  // which of its pictures
  engine::Ref<engine::Label> title, percent;
  engine::Ref<engine::Object> loading;  // seen while it comes
  engine::Ref<engine::Image> bar;
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Object> download;  // stands in the button's place until the game is here
  engine::Ref<engine::Object> notice;
  bool canNotice = false;
  Fields(picture, kind, title, percent, loading, bar, button, download, notice, canNotice)

  void Show(MiniGameType game);
  MiniGameType Game() const { return _game; }
  void Hidden() override { MiniGameHub::Instance().WaitHere(false); }
  void EachFrame(double) override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "play"

 protected:
  virtual void Play();
  virtual engine::Json Place() const;  // where it was found, for the report

 private:
  static bool TakeNotice();
  engine::Task<> ShowNotice();
  MiniGameType _game = MiniGameType::None;
  float _progress = 0;
  double _freeAt = 0;
};

}  // namespace game

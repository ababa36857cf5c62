#pragma once
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "state/neighbours/MiniGames.h"

namespace game {

// A mini game in the settings: a tap plays it, and first fetches what is missing of it. Now and then a small
// word says that it is new.
class MiniGameEntry : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Image> picture;
  engine::Ref<engine::Label> title, percent;
  engine::Ref<engine::Object> loading;  // seen while it comes
  engine::Ref<engine::Image> bar;
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Object> notice;
  bool canNotice = false;
  Fields(picture, title, percent, loading, bar, button, notice, canNotice)

  void Show(MiniGameType game);
  void Shown() override { MiniGames::Get().WaitHere(true); }
  void Hidden() override { MiniGames::Get().WaitHere(false); }
  void EachFrame(double) override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "play"

 private:
  static bool TakeNotice();
  engine::Task<> ShowNotice();
  void Play();
  MiniGameType _game = MiniGameType::Game3D;
  float _progress = 0;
  double _freeAt = 0;
};

}  // namespace game

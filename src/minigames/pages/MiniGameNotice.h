#pragma once
#include <string_view>
#include <vector>

#include "scene/Object.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// A row of cards that runs on without end.
class CardRow : public engine::Component {
 public:
  float step = 0;        // from card to card
  float velocity = 100;  // to the left when it is below 0
  Fields(step, velocity)

  void EachFrame(double seconds) override;

 private:
  float _gone = 0;
};

// What else there is to play: a wall of cards over the board. When it closes they gather and fly into the
// settings, the way to the mini games from there.
class MiniGameNotice : public NamedDialog {
 public:
  engine::Ref<engine::Object> rows, background;
  Fields(rows, background)

  bool Operate(std::string_view operation, std::string_view argument) override;

 private:
  engine::Task<> Leave();
  std::vector<engine::Ref<engine::Object>> Gather();

  bool _isLeaving = false;
};

}  // namespace game

#pragma once
#include <string>
#include <vector>

#include "controls/Scroll.h"
#include "minigames/pages/MiniGameCard.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// All mini games, in the order in which they open. What has opened or been completed since the player was
// last here is shown first, one card after the other; the next one to open lies right below.
class MiniGameCenter : public NamedDialog {
 public:
  engine::Ref<engine::Scroll> list;
  engine::Ref<engine::Object> cards;
  Fields(list, cards)

  void Opened(std::string_view entrance);
  bool Operate(std::string_view operation, std::string_view argument) override;

 private:
  engine::Task<> ShowNews();
  void Begin();
  MiniGameCard* FirstUnplayed() const;  // null: he has tried them all
  engine::Task<> ScrollTo(const MiniGameCard& card);
  float PlaceOf(const MiniGameCard& card) const;

  std::string _entrance;
  std::vector<engine::Ref<MiniGameCard>> _cards;
};

}  // namespace game

#pragma once
#include <string_view>

#include "app/SingletonComponent.h"

namespace game {

// The banner below the board. It is never seen in the guide or in a mini game, and else some seconds after a
// screen asks for it, unless another one takes it away before.
class BoardBanner : public SingletonComponent<BoardBanner> {
 public:
  static void ShowSoon();
  static void Hide(std::string_view screen);  // which one takes it away

 private:
  int _pendingShow = 0;
};

}  // namespace game

#pragma once
#include <string>
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// The words of the player's language.
class Texts : public Neighbour<Texts> {
 public:
  virtual std::string GetString(std::string_view id) { return std::string(id); }
  virtual void LoadLocalization() {}  // texts that came after the game was installed, if there are any
};

}  // namespace game

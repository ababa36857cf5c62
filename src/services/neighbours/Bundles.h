#pragma once
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// Content that comes over the net after the game was installed, in groups.
class Bundles : public Neighbour<Bundles> {
 public:
  // All of the group is here, in its newest form.
  virtual bool IsBundleInLocality(std::string_view /*group*/) { return false; }
};

}  // namespace game

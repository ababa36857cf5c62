#pragma once
#include <string>
#include <string_view>

#include "base/Json.h"

namespace game {

// What an advertisement showed, read from the names that it has at its network. Our own ads end in what they
// show, "20230115_..._FX-save_ZT-laser"; older ones stand in a table of parts of their names.
class AdNames {
 public:
  // What a network, by the name it gives itself, is called in what the game remembers: "Organic" when it is
  // none.
  static std::string_view SourceOf(std::string_view network);

  struct Material {
    bool isKnown = false;  // the record names the ad
    std::string name, scene;
  };
  static Material Read(std::string_view source, const engine::Json& record);

  static bool IsMiniGame(std::string_view scene);  // a recording of one
};

}  // namespace game

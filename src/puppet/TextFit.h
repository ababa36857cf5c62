#pragma once
#include <string>
#include <vector>

namespace game {

// Reads every text in its place, as a player of the current language would see it: is it cut, does it grow
// too small, does it run into its neighbour? Texts that the game itself puts somewhere stand in
// texts/places.tsv, with the numbers that they may bring along.
class TextFit {
 public:
  // One line for each fault, in all templates and all languages. What lies upon something else in English too
  // is never seen together with it.
  static std::vector<std::string> ReadTemplates();
  // The same for what is on the screen now.
  static std::vector<std::string> ReadScreen();
};

}  // namespace game

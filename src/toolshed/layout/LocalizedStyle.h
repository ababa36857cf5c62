#pragma once
#include <string>

#include "base/Event.h"
#include "base/Fields.h"
#include "scene/Component.h"

namespace game {

// Gives the text beside it a look of its own in each language: font, colours, outline. (fonts.json chooses
// the font of all texts.) The style's name stands in texts/, like any other words.
class LocalizedStyle : public engine::Component {
 public:
  std::string words;  // the id
  Fields(words)

  engine::Event<const std::string&> changed;

  void EachFrame(double) override;

 private:
  int _version = 0;
};

}  // namespace game

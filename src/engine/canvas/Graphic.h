#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace engine {

// Something the player sees: a picture, a text, a burst. Decorations let touches through to what lies below
// them; only a graphic that takes touches can be pressed.
class Graphic : public Component {
 public:
  Color color;
  bool catches = false;  // takes touches

  // Whether a touch at this point of its object's space hits it.
  virtual bool Hits(Vec2 point) const;
};

}  // namespace engine

#include "canvas/LeadingIcon.h"

#include "canvas/Label.h"
#include "scene/Object.h"

namespace engine {

void LeadingIcon::Arrange() {
  Label* label = Owner().Get<Label>();
  if (!label || !icon) return;
  if (!icon->IsShown()) {
    Owner().place.offset.x = 0;
    return;
  }
  float width = icon->Size().x * icon->place.scale.x;
  icon->SetPosition({-(label->TextSize().x + width) / 2 - gap, icon->Position().y});
  Owner().place.offset.x = (width + gap) / 2;
}

}  // namespace engine

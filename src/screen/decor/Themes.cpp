#include "screen/decor/Themes.h"

#include <fmt/format.h>

#include "scene/Template.h"
#include "state/neighbours/Collections.h"

namespace game {

using engine::Object;
using engine::Templates;

namespace {
std::string TemplateOf(int theme) { return fmt::format("Background_{}", theme); }
}  // namespace

bool Themes::IsHere(int theme) {
  return Collections::Get().IsOnDevice(theme) && Templates::Exists(TemplateOf(theme));
}

Object* Themes::Make(int theme, Object& parent) {
  return IsHere(theme) ? Object::Make(Templates::Find(TemplateOf(theme)), &parent) : nullptr;
}

}  // namespace game

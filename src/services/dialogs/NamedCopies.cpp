/*
 * Maps names to templates and to the copies made from them. Create looks up the template, makes an
 * object under `root` and remembers it by a Ref; Living, NameOf and HasLiving read that map, and
 * Destroy clears the entry. A copy destroyed elsewhere leaves its entry behind with an empty Ref,
 * so an entry alone doesn't prove that a copy lives.
 */
#include "services/dialogs/NamedCopies.h"

#include <algorithm>

#include "state/LogHelper.h"

namespace game {

using engine::Object;
using engine::Ref;

void NamedCopies::Add(std::string_view name, const engine::TemplateNode* from) {
  if (from) {
    // emplace leaves an existing entry alone, so a second template for a name counts only after
    // Forget.
    _templates.emplace(name, from);
  } else {
    LogHelper::LogError("dialogPrefab is null");
  }
}

const engine::TemplateNode* NamedCopies::Template(std::string_view name) const {
  auto known = _templates.find(name);
  return known == _templates.end() ? nullptr : known->second;
}

void NamedCopies::Forget(std::string_view name) {
  if (auto known = _templates.find(name); known != _templates.end()) _templates.erase(known);
}

Object* NamedCopies::Create(std::string_view name) {
  // The old copy goes first, even when there turns out to be no template and nothing replaces it.
  Destroy(name);
  const engine::TemplateNode* from = Template(name);
  if (!from || !root) {
    LogHelper::Log(std::string(name) + "未加入缓存", false);
    return nullptr;
  }
  Object* copy = Object::Make(from, root.Get());
  copy->place.scale = {1, 1};
  _living[std::string(name)] = copy;
  return copy;
}

Object* NamedCopies::Living(std::string_view name) const {
  auto living = _living.find(name);
  return living == _living.end() ? nullptr : living->second.Get();
}

bool NamedCopies::HasLiving() const {
  return std::ranges::any_of(_living, [](const auto& named) { return static_cast<bool>(named.second); });
}

std::string_view NamedCopies::NameOf(const Object& copy) const {
  // The view points into the map's key and is good only until that entry is erased.
  for (auto& [name, living] : _living)
    if (living == &copy) return name;
  return "";
}

void NamedCopies::Destroy(std::string_view name) {
  auto living = _living.find(name);
  if (living == _living.end()) return;
  // The entry goes before the object does, so nothing that runs during the destruction finds it
  // under this name. `name` may be a view from NameOf into the erased key and mustn't be used
  // after the erase.
  Ref<Object> copy = living->second;
  _living.erase(living);
  if (copy) copy->Destroy();
}

void NamedCopies::Destroy(std::string_view name, const Ref<Object>& copy) {
  // A copy that is no longer the one under this name is destroyed alone, and the entry stays with
  // its successor.
  if (copy && Living(name) == copy.Get()) {
    Destroy(name);
  } else if (copy) {
    copy->Destroy();
  }
}

}  // namespace game

#pragma once
#include <map>
#include <string>
#include <string_view>

#include "base/Ref.h"
#include "scene/Object.h"

namespace game {

// Templates by name, and of each at most one living copy in the scene.
class NamedCopies {
 public:
  engine::Ref<engine::Object> root;  // where copies appear

  const engine::TemplateNode* Template(std::string_view name) const;  // null: nobody has added one
  void Add(std::string_view name, const engine::TemplateNode* from);  // the first one stays
  void Forget(std::string_view name);

  engine::Object* Create(std::string_view name);  // in place of the living one; null without template or root
  engine::Object* Living(std::string_view name) const;
  std::string_view NameOf(const engine::Object& copy) const;  // "": it is none of them
  bool HasLiving() const;
  void Destroy(std::string_view name);
  // Only if it is still that one: a later copy of the same name stays.
  void Destroy(std::string_view name, const engine::Ref<engine::Object>& copy);

 private:
  std::map<std::string, const engine::TemplateNode*, std::less<>> _templates;
  std::map<std::string, engine::Ref<engine::Object>, std::less<>> _living;
};

}  // namespace game

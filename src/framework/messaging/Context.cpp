/*
 * Keeps the root context and ties others to scene objects by a mark. GetContext takes the mark
 * found from the object upwards, else the root, which is made on first use and again after a
 * reset.
 */
#include "messaging/Context.h"

#include <algorithm>

#include "app/Resets.h"

namespace OVF {

namespace {

std::shared_ptr<Context> root;

// Marks the scene object that a context belongs to, and goes with it.
struct ContextMark : engine::Component {
  std::shared_ptr<Context> context;
};

}  // namespace

Context::Context(std::shared_ptr<Context> parent)
    : _parent(std::move(parent)), _groups{std::make_shared<ContextItemGroup>()} {}

Context& Context::RootContext() {
  if (!root) {
    root = std::make_shared<Context>();
    game::Resets::Add([] { root.reset(); });
  }
  return *root;
}

void Context::AddItemGroup(std::shared_ptr<ContextItemGroup> group) {
  if (std::ranges::find(_groups, group) == _groups.end()) _groups.push_back(std::move(group));
}

void Context::RemoveItemGroup(const std::shared_ptr<ContextItemGroup>& group) {
  // Set writes to the first group, so it has to stay. Get searches from the last, so a group added
  // later hides the earlier ones.
  if (group != _groups.front()) std::erase(_groups, group);
}

void Context::SetContext(engine::Object* object, std::shared_ptr<Context> context) {
  if (!object) throw std::invalid_argument("SetContext on null GameObject");
  if (context)
    object->GetOrAdd<ContextMark>().context = std::move(context);
  else
    Remove(*object);
}

Context& Context::GetContext(const engine::Object& object) {
  auto mark = object.GetAbove<ContextMark>();
  // The mark's context is never null here: SetContext removes the mark instead of storing an empty
  // one.
  return mark ? *mark->context : RootContext();
}

void Context::Remove(engine::Object& object) {
  if (auto mark = object.Get<ContextMark>()) object.Remove(*mark);
}

}  // namespace OVF

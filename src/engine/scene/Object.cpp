/*
 * Builds and changes the tree of objects and keeps its components informed. A parent owns its
 * children and a scene its roots; whatever moves an object takes it out with Release and puts it
 * into another list. _shown is what was asked of the object itself, while _visible also counts all
 * above it. Show and the moves go through SetVisible, which first updates the tree and then tells
 * the components. The last part works out places from anchors, pivots and offsets.
 */
#include "scene/Object.h"

#include <algorithm>

#include "assets/Mistakes.h"
#include "base/Failure.h"
#include "scene/Template.h"
#include "scene/World.h"

namespace engine {

Object& Object::Make(std::string_view name, Object* parent) {
  std::unique_ptr<Object> made(new Object(name));
  Object& object = *made;
  if (parent) {
    object._parent = parent;
    parent->_children.push_back(std::move(made));
  } else {
    object._scene = &World::Active();
    object._scene->_roots.push_back(std::move(made));
  }
  // A new object is visible at once if its parent is; it has no components yet that would have to
  // be told.
  object._visible = !parent || parent->_visible;
  return object;
}

Object* Object::Make(const TemplateNode* from, Object* parent) {
  return from ? &TemplateMaker::Make(*from, parent) : nullptr;
}

namespace {

// What `match` gives for the first visible object that it gives anything for.
template <class Match>
Object* FindVisible(Object& in, const Match& match) {
  if (!in.IsVisible()) return nullptr;
  if (Object* found = match(in)) return found;
  for (auto& child : in.Children())
    if (Object* found = FindVisible(*child, match)) return found;
  return nullptr;
}

template <class Match>
Object* FindVisible(const Match& match) {
  for (auto& scene : World::Scenes())
    for (auto& root : scene->Roots())
      if (Object* found = FindVisible(*root, match)) return found;
  return nullptr;
}

}  // namespace

Object* Object::Find(std::string_view path) {
  size_t slash = path.find('/');
  // For "menu/play" the visible menus are asked in turn; one without a visible play doesn't end
  // the search.
  return FindVisible([&](Object& object) -> Object* {
    if (object.Name() != path.substr(0, slash)) return nullptr;
    Object* found = slash == path.npos ? &object : object.Child(path.substr(slash + 1));
    return found && found->IsVisible() ? found : nullptr;
  });
}

Object* Object::FindTagged(std::string_view tag) {
  return FindVisible([&](Object& object) { return object.tag == tag ? &object : nullptr; });
}

Object::~Object() = default;

std::string Object::Path() const { return _parent ? _parent->Path() + "/" + _name : _name; }

void Object::Destroy() {
  if (!IsAlive()) return;
  std::vector<Component*> ended;
  // From here on `self` keeps the tree in memory, so that the components can still be called after
  // it has left its parent.
  auto self = Release();
  EndTree(ended);
  // Whoever is told finds nobody else of the tree alive.
  for (Component* component : ended) component->End();
  World::Bury(std::move(self));
}

void Object::EndTree(std::vector<Component*>& ended) {
  EndLife();
  _visible = false;
  for (auto& component : _components) {
    component->EndLife();
    ended.push_back(component.get());
  }
  for (auto& child : _children) child->EndTree(ended);
}

Component& Object::Attach(std::unique_ptr<Component> component, unsigned wants) {
  Component& added = *component;
  added._owner = this;
  added._wants = wants;
  _components.push_back(std::move(component));
  World::Register(added);
  // In a hidden object the component waits: Created comes when the object is first visible.
  if (_visible) Tell({added});
  return added;
}

void Object::Remove(Component& component) {
  if (!component.IsAlive()) return;
  auto found = std::ranges::find(_components, &component, [](auto& c) { return c.get(); });
  if (found == _components.end()) return;
  auto removed = std::move(*found);
  _components.erase(found);
  removed->EndLife();
  removed->End();
  World::Bury(std::move(removed));
}

std::vector<std::unique_ptr<Object>>& Object::Siblings() const {
  return _parent ? _parent->_children : _scene->_roots;
}

std::unique_ptr<Object> Object::Release() {
  auto& siblings = Siblings();
  auto found = std::ranges::find(siblings, this, [](auto& sibling) { return sibling.get(); });
  auto self = std::move(*found);
  siblings.erase(found);
  return self;
}

void Object::MoveTo(Object* parent) {
  if (!IsAlive()) return;
  // A dead parent takes the object with it, and a move below itself is ignored, as it would cut
  // the branch off from the scene.
  if (parent && !parent->IsAlive()) return Destroy();
  for (Object* above = parent; above; above = above->_parent)
    if (above == this) return;
  // HomeScene climbs by _parent, so it is asked before that changes; only a root keeps _scene.
  Scene* home = HomeScene();
  auto self = Release();
  _parent = parent;
  _scene = parent ? nullptr : home;
  Siblings().push_back(std::move(self));
  SetVisible(_shown && (!parent || parent->_visible));
}

void Object::MoveKeepingPlace(Object* parent) {
  Transform before = ToScreen();
  MoveTo(parent);
  Transform above = parent ? parent->ToScreen() : Transform();
  if (!above.CanInvert()) return;
  Transform now = above.Inverse() * before;
  // Takes the matrix apart: a, b, c, d of 0, 2, -3, 0 give a turn of 90 degrees, scale 2 in x and
  // (0 * 0 - 2 * -3) / 2 = 3 in y.
  place.turn = std::atan2(now.b, now.a) * 57.29577951308232f;
  place.scale.x = std::hypot(now.a, now.b);
  if (place.scale.x > 0)
    place.scale.y = (now.a * now.d - now.b * now.c) / place.scale.x;  // below 0: mirrored
  SetPosition({now.dx, now.dy});
}

Object* Object::Child(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (auto& child : _children) {
    if (child->_name != first) continue;
    // The first child of that name decides: if it lacks the rest of the path, a later one of the
    // same name isn't tried.
    return slash == path.npos ? child.get() : child->Child(path.substr(slash + 1));
  }
  return nullptr;
}

Object* Object::FindBelow(std::string_view name) const {
  for (auto& child : _children) {
    if (child->_name == name) return child.get();
    if (Object* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

// Gives a part that is sure to exist: what is missing is reported and made as an empty object, so
// callers need no check for null.
Object& Object::Part(std::string_view path) {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  Object* part = Child(first);
  if (!part) {
    TellMissing(first);
    part = &Make(first, this);
  }
  return slash == path.npos ? *part : part->Part(path.substr(slash + 1));
}

void Object::TellMissing(std::string_view what) const {
  Mistakes::Tell("{}: expected {} in its template", Path(), what);
}

size_t Object::Rank() const {
  auto& siblings = Siblings();
  return static_cast<size_t>(std::ranges::find(siblings, this, [](auto& s) { return s.get(); }) -
                             siblings.begin());
}

void Object::SetRank(size_t place) {
  if (!IsAlive()) return;
  auto& siblings = Siblings();
  auto from = siblings.begin() + static_cast<ptrdiff_t>(Rank());
  // A place past the end means the last, which is how ToFront works. Of A B C D, moving A to 2
  // rotates the first three into B C A D.
  auto to = siblings.begin() + static_cast<ptrdiff_t>(std::min(place, siblings.size() - 1));
  if (from < to) {
    std::rotate(from, from + 1, to + 1);
  } else {
    std::rotate(to, from, from + 1);
  }
}

void Object::ToFront() { SetRank(SIZE_MAX); }
void Object::ToBack() { SetRank(0); }

Scene* Object::HomeScene() const {
  const Object* root = this;
  while (root->_parent) root = root->_parent;
  return root->_scene;
}

void Object::KeepAcrossScenes() {
  if (!IsAlive()) return;
  auto self = Release();
  _parent = nullptr;
  _scene = &World::Kept();
  _scene->_roots.push_back(std::move(self));
  SetVisible(_shown);
}

void Object::Show(bool shown) {
  if (_shown == shown || !IsAlive()) return;
  _shown = shown;
  SetVisible(shown && (!_parent || _parent->_visible));
}

void Object::SetVisible(bool visible) {
  if (_visible == visible) return;
  std::vector<Ref<Component>> changed;
  _visible = visible;
  CollectChanged(changed);
  Tell(changed);
}

// Everything below follows first, so that whoever is told finds the tree as it will be.
void Object::CollectChanged(std::vector<Ref<Component>>& into) {
  for (auto& component : _components) into.push_back(component.get());
  for (auto& child : _children) {
    // A child that was hidden itself stays so, and its branch isn't entered, since nothing changes
    // there.
    bool visible = child->_shown && _visible;
    if (child->_visible == visible) continue;
    child->_visible = visible;
    child->CollectChanged(into);
  }
}

// A callback may hide, show or destroy others of the list, so each is looked at when its turn comes. One that
// fails doesn't keep the news from the others.
void Object::Tell(const std::vector<Ref<Component>>& components) {
  // First all are created, then all are shown, so that Shown can rely on what others made in
  // Created.
  for (const Ref<Component>& component : components) {
    if (!component || component->_created || !component->_owner->_visible) continue;
    component->_created = true;
    Guarded([&] { component->Created(); }, [&] { return component->_owner->Path(); });
  }
  for (const Ref<Component>& component : components)
    if (component) component->Follow();
}

// --- place ---

Vec2 Object::Size() const {
  // With both anchors in one point the size is simply its own; apart, it is what is added to the
  // stretch: anchors 0 and 1 in a parent 400 wide with size -20 give 380.
  if (place.anchorMin == place.anchorMax || !_parent) return place.size;
  return place.size + (place.anchorMax - place.anchorMin) * _parent->Size();
}

void Object::SetSize(Vec2 size) {
  place.size = size;
  if (place.anchorMin != place.anchorMax && _parent)
    place.size -= (place.anchorMax - place.anchorMin) * _parent->Size();
}

Box Object::Rect() const {
  Vec2 size = Size();
  return {Vec2{} - place.pivot * size, size};
}

Vec2 Object::Position() const {
  if (!_parent) return place.offset;
  Vec2 anchor = place.anchorMin + (place.anchorMax - place.anchorMin) * place.pivot;
  // Counted from the parent's pivot: in a parent 400 wide with pivot 0.5, an anchor at 1 and an
  // offset of -10 give 0.5 * 400 - 10 = 190.
  return (anchor - _parent->place.pivot) * _parent->Size() + place.offset;
}

void Object::SetPosition(Vec2 position) { place.offset += position - Position(); }

Transform Object::ToParent() const { return Transform::Of(Position(), place.turn, place.scale); }

Transform Object::ToScreen() const { return _parent ? _parent->ToScreen() * ToParent() : ToParent(); }

Vec2 Object::ScreenPosition() const {
  Transform at = ToScreen();
  return {at.dx, at.dy};
}

void Object::SetScreenPosition(Vec2 position) {
  SetPosition(_parent ? _parent->FromScreen(position) : position);
}

Vec2 Object::FromScreen(Vec2 point) const {
  Transform at = ToScreen();
  // With a scale of 0 there is no way back, and the point becomes the origin.
  return at.CanInvert() ? at.Inverse() * point : Vec2();
}

}  // namespace engine

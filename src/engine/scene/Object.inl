#pragma once

namespace engine {

// Which of the frame's calls a class overrides. Only those components stand in the lists that the frame
// walks.
enum FrameCalls : unsigned {
  WantsEachFrame = 1,
  WantsMotion = 2,
  WantsAfterFrame = 4,
  WantsAppNotices = 8,
  WantsDraw = 16
};

template <class T>
constexpr unsigned FrameCallsOf() {
  unsigned wants = 0;
  if (!std::same_as<decltype(&T::EachFrame), void (Component::*)(double)>) wants |= WantsEachFrame;
  if (!std::same_as<decltype(&T::Animate), void (Component::*)(float)>) wants |= WantsMotion;
  if (!std::same_as<decltype(&T::AfterFrame), void (Component::*)()>) wants |= WantsAfterFrame;
  if (!std::same_as<decltype(&T::Paused), void (Component::*)()> ||
      !std::same_as<decltype(&T::Resumed), void (Component::*)()> ||
      !std::same_as<decltype(&T::Quits), void (Component::*)()>)
    wants |= WantsAppNotices;
  if (!std::same_as<decltype(&T::Draw), void (Component::*)(Painter&, const Transform&, float)>)
    wants |= WantsDraw;
  return wants;
}

template <class T>
T& Object::Add() {
  return static_cast<T&>(Attach(std::make_unique<T>(), FrameCallsOf<T>()));
}

template <class T>
T* Object::Get() const {
  for (auto& component : _components)
    if (auto found = dynamic_cast<T*>(component.get()); found && component->IsAlive()) return found;
  return nullptr;
}

template <class T>
T& Object::GetOrAdd() {
  T* found = Get<T>();
  return found ? *found : Add<T>();
}

template <class T>
T& Object::Part(std::string_view path) {
  Object& part = path.empty() ? *this : Part(path);
  if (T* found = part.Get<T>()) return *found;
  part.TellMissing(TypeName<T>());
  return part.Add<T>();
}

template <class T>
T* Object::GetBelow() const {
  if (T* found = Get<T>()) return found;
  for (auto& child : _children)
    if (T* found = child->GetBelow<T>()) return found;
  return nullptr;
}

template <class T>
T* Object::GetAbove() const {
  for (const Object* object = this; object; object = object->_parent)
    if (T* found = object->Get<T>()) return found;
  return nullptr;
}

template <class T>
void Object::CollectBelow(std::vector<T*>& into) const {
  for (auto& component : _components)
    if (auto found = dynamic_cast<T*>(component.get()); found && component->IsAlive()) into.push_back(found);
  for (auto& child : _children) child->CollectBelow(into);
}

}  // namespace engine

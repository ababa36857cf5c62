#pragma once
#include <concepts>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "base/TypeName.h"
#include "base/Vec.h"
#include "scene/Component.h"

namespace engine {

class Scene;
struct TemplateNode;

// Where an object lies in its parent. The anchors are two points of the parent, 0 to 1 from its lower left;
// when they fall together the object keeps its size, else it stretches with the parent and `size` is added to
// that. `offset` leads from the anchor to the pivot, the point around which the object turns and grows.
struct Place {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vec2 pivot{0.5f, 0.5f};
  Vec2 offset;
  Vec2 size;
  Vec2 scale{1, 1};
  float turn = 0;  // degrees, anticlockwise
};

// A thing in a scene: it has a name, a place, children drawn on top of it, and components that make it
// something.
class Object final : public Living {
 public:
  // An empty object in the active scene, or below a parent.
  static Object& Make(std::string_view name, Object* parent = nullptr);
  // A copy of a template, named after it with "(Clone)" behind. Null and a line in the log when there is
  // none.
  static Object* Make(const TemplateNode* from, Object* parent = nullptr);
  // The first active object of that name in all scenes, or a path "a/b/c" whose first name may stand at any
  // depth.
  static Object* Find(std::string_view path);
  static Object* FindTagged(std::string_view tag);  // the first active one in all scenes
  ~Object();

  const std::string& Name() const { return _name; }
  void Rename(std::string_view name) { _name = name; }
  std::string Path() const;

  // Gone at once for everybody who looks; the memory goes at the end of the frame.
  void Destroy();

  // --- components ---
  template <class T>
  T& Add();
  template <class T>
  T* Get() const;  // the first one that is a T, also by base class or interface
  template <class T>
  T& GetOrAdd();
  template <class T>
  T* GetBelow() const;  // in this object or below it, depth first, hidden ones included
  template <class T>
  T* GetAbove() const;  // in this object or the nearest one above it
  template <class T>
  void CollectBelow(std::vector<T*>& into) const;
  std::span<const std::unique_ptr<Component>> Components() const { return _components; }
  void Remove(Component& component);

  // --- the tree ---
  Object* Parent() const { return _parent; }
  // Becomes the parent's last child and keeps its local place; MoveKeepingPlace stays where it is on the
  // screen. Without a parent it stands at the top of its scene.
  void MoveTo(Object* parent);
  void MoveKeepingPlace(Object* parent);
  std::span<const std::unique_ptr<Object>> Children() const { return _children; }
  size_t ChildCount() const { return _children.size(); }
  Object* ChildAt(size_t place) const { return place < _children.size() ? _children[place].get() : nullptr; }
  Object* Child(std::string_view path) const;  // "a/b": direct children by exact name, hidden ones included
  Object* FindBelow(std::string_view name) const;  // at any depth, depth first
  // What must be there, or the template is damaged: then the log says so, and something empty stands in.
  Object& Part(std::string_view path);
  template <class T>
  T& Part(std::string_view path = "");
  size_t Rank() const;  // its place among its siblings
  void SetRank(size_t place);
  void ToFront();
  void ToBack();
  Scene* HomeScene() const;
  void KeepAcrossScenes();

  // --- shown or hidden ---
  void Show(bool shown = true);
  void Hide() { Show(false); }
  bool IsShown() const { return _shown; }      // its own switch
  bool IsVisible() const { return _visible; }  // it and everything above it

  // --- place ---
  Place place;
  Vec2 Size() const;
  void SetSize(Vec2 size);  // whatever its anchors are
  Box Rect() const;         // in its own space: the origin is the pivot
  Vec2 Position() const;    // of its pivot, seen from the parent's pivot
  void SetPosition(Vec2 position);
  Transform ToParent() const;
  Transform ToScreen() const;  // to screen pixels, origin at the lower left
  Vec2 ScreenPosition() const;
  void SetScreenPosition(Vec2 position);
  Vec2 FromScreen(Vec2 point) const;  // a screen point in its own space

  // --- looks that count for everything below ---
  float alpha = 1;           // may be tweened above 1; draws as 1
  bool takesTouches = true;  // false: nothing in it can be touched
  std::optional<int> order;  // draws above everything with a lower order; 0 is the usual
  int layer = 0;
  std::string tag;

 private:
  friend class World;
  friend class TemplateMaker;
  explicit Object(std::string_view name) : _name(name) {}
  void TellMissing(std::string_view what) const;
  Component& Attach(std::unique_ptr<Component> component, unsigned wants);
  std::vector<std::unique_ptr<Object>>& Siblings() const;
  std::unique_ptr<Object> Release();
  void SetVisible(bool visible);
  static void Tell(const std::vector<Ref<Component>>& components);
  void CollectChanged(std::vector<Ref<Component>>& into);
  void EndTree(std::vector<Component*>& ended);

  std::string _name;
  Object* _parent = nullptr;
  Scene* _scene = nullptr;  // of a root object only
  std::vector<std::unique_ptr<Object>> _children;
  std::vector<std::unique_ptr<Component>> _components;
  bool _shown = true;
  bool _visible = false;
};

}  // namespace engine

#include "scene/Object.inl"

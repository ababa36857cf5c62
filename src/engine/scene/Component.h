#pragma once
#include "base/Ref.h"
#include "base/Task.h"
#include "base/Vec.h"

namespace engine {

class Object;
class Painter;
struct ComponentKind;

// Gives an object something to do or to show. A component overrides the calls it wants; the others cost
// nothing.
//
//   Created    once, when its whole template stands and all fields are filled
//   Shown      whenever its object appears in the scene, the first time right after Created
//   Started    once, before its first frame; everything else of the scene has been created by then
//   EachFrame  with the seconds of game time since the last one, in order of creation
//   Animate    right after the tweens, for what moves by itself: clips, bones
//   AfterFrame late in the frame, when everything has moved
//   Hidden     whenever its object disappears from the scene
//   Destroyed  once, at the end
//   Paused, Resumed, Quits: the whole game goes to the background, comes back, ends
class Component : public Living {
 public:
  Component();
  virtual ~Component();

  Object& Owner() const { return *_owner; }
  const ComponentKind* Kind() const { return _kind; }  // null when no template made it

  virtual void Created() {}
  virtual void Shown() {}
  virtual void Started() {}
  virtual void EachFrame(double /*seconds*/) {}
  virtual void Animate(float /*seconds*/) {}
  virtual void AfterFrame() {}
  virtual void Hidden() {}
  virtual void Destroyed() {}
  virtual void Paused() {}
  virtual void Resumed() {}
  virtual void Quits() {}

  // What the player sees of it, in its object's own space: the origin is the object's pivot.
  virtual void Draw(Painter&, const Transform& /*at*/, float /*alpha*/) {}
  virtual void DrawEnd(Painter&) {}  // after the object's children

  // A step routine: runs to its first wait at once, then with the frame's step routines. It ends silently
  // when its object is hidden or destroyed. The number is for Stop.
  int Run(Task<> routine);
  void Stop(int routine);
  void StopRoutines();
  bool IsRunning(int routine) const;

  // A component that is switched off gets no frames and draws nothing.
  bool IsOn() const { return _on; }
  bool Draws() const;  // there is something to see of it now
  void SwitchOn(bool on);

 private:
  friend class Object;
  friend class World;
  friend struct ComponentKind;
  void Follow();
  void End();

  const ComponentKind* _kind = nullptr;
  Object* _owner = nullptr;
  std::unique_ptr<Tasks> _routines;
  bool _on = true;
  bool _created = false, _shown = false, _started = false;
  unsigned _wants = 0;  // which of the frame's calls its class overrides
};

}  // namespace engine

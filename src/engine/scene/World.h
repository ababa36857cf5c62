#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Task.h"
#include "scene/Object.h"

namespace engine {

// A set of objects that come and go together. Several scenes may stand side by side.
class Scene {
 public:
  const std::string& Name() const { return _name; }
  std::span<const std::unique_ptr<Object>> Roots() const { return _roots; }

 private:
  friend class World;
  friend class Object;
  explicit Scene(std::string_view name) : _name(name) {}
  std::string _name;
  std::vector<std::unique_ptr<Object>> _roots;
};

// Everything there is, and the frame that moves it. One frame has a fixed order, the same with a window and
// without:
//
//   1 clocks advance, touches are latched      5 step routines
//   2 new components start                     6 tweens, clips, skeletons, particles
//   3 awaits go on                             7 late callbacks
//   4 frame callbacks, in order of creation    8 layout, drawing
//                                              9 destroyed objects are freed
class World {
 public:
  // Lets time pass: a long step is cut into even frames of at most 1/60 s.
  static void Pass(double seconds);
  // The same for the time that was measured between two pictures. A screen's rhythm is never quite even, but
  // what moves on it should be; and after a long pause, as while a window is dragged about, time doesn't
  // jump.
  static void PassMeasured(double seconds);
  static constexpr double longestPause = 0.25;  // more never passes at once
  static void Frame(double seconds);
  static constexpr double longestFrame = 1.0 / 60;

  // --- scenes ---
  // Loads content/scenes/NAME.xml beside what is there, and makes it the active one, where new objects land.
  static Scene* LoadBeside(std::string_view name);
  // Replaces all scenes at the beginning of the next frame.
  static void Load(std::string_view name);
  static bool IsLeaving();  // until then: what is pressed now would be lost, or go on in the new scene
  static void Unload(std::string_view name);
  static Scene& Active();
  static Scene* FindScene(std::string_view name);
  static std::span<const std::unique_ptr<Scene>> Scenes();
  static Scene& Kept();  // home of the objects that outlive their scene
  static int OnLoaded(std::function<void(Scene&)> listener);
  static void Unlisten(int id);

  // --- the whole game ---
  static void Pause();
  static void Resume();
  static void Quit();
  static bool IsQuitting();
  static bool IsAway();  // the player looks at something else

  // Whoever takes part without being a component attends a moment: from then on he is called each time, with
  // the frame's seconds. At one moment they are called in the order in which they came.
  enum class Moment {
    Begin,      // of a frame, before everything else
    Fingers,    // this frame's touches are known
    Tweens,     // the step routines have gone on
    Particles,  // tweens, clips and skeletons have moved
    Late,       // everything has moved
    Pause,      // the player leaves the game ...
    Resume,     // ... and comes back
    Reset       // a fresh world
  };
  static void Attend(Moment moment, void (*part)(double seconds));

  template <class T>
  static std::vector<T*> All() {
    std::vector<T*> found;
    for (auto& scene : Scenes())
      for (auto& root : scene->Roots()) root->CollectBelow(found);
    return found;
  }

  // A fresh world, as at process start.
  static void Reset();

 private:
  friend class Object;
  friend class Component;
  static void ReplaceScenes();
  static void StartNew();
  static void FreeDestroyed();
  static void Register(Component& component);
  static void WillStart(Component& component);
  static void Bury(std::unique_ptr<Object> object);
  static void Bury(std::unique_ptr<Component> component);
};

}  // namespace engine

#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "motion/Ease.h"
#include "motion/Path.h"
#include "scene/Object.h"

namespace engine {

class Graphic;

// A movement of something on the screen, described first and then started:
//
//   Start(Tween::Move(bar, {116, 0}, 0.16f).With(Ease::InQuad).Then([answer] {}));
//
//   Start(Tween::Row()                                     // one after the other ...
//             .Next(Tween::Scale(word, 1.2f, 0.18f))
//             .Beside(Tween::Fade(word, 1, 0.1f))          // ... or together with the one before
//             .Wait(0.5f)
//             .Call([] { ... })
//             .Endless());
//
// It begins with the frame after its start and reads where it starts from when its delay is over. Its state
// follows from the time since then, so large and small frames end in the same place. A tween whose object is
// destroyed ends silently; one whose object is hidden goes on.
class Tween {
 public:
  static Tween Move(Object& object, Vec2 to, float seconds);  // position seen from the parent's pivot
  static Tween MoveX(Object& object, float to, float seconds);
  static Tween MoveY(Object& object, float to, float seconds);
  static Tween Scale(Object& object, float to, float seconds);
  static Tween Scale(Object& object, Vec2 to, float seconds);
  static Tween Turn(Object& object, float degrees, float seconds);
  static Tween Size(Object& object, Vec2 to, float seconds);
  static Tween Fade(Object& object, float alpha, float seconds);  // with everything in it
  static Tween Tint(Graphic& graphic, Color to, float seconds);   // the one picture or text
  static Tween FadeOnly(Graphic& graphic, float alpha, float seconds);
  static Tween Along(Object& object, Path path, float seconds);  // positions seen from the parent's pivot
  // Jolts it so many times a second, each time less far than `reach`; in the end it stands where it stood.
  static Tween Shake(Object& object, Vec2 reach, float seconds, int jolts = 15);
  // Any number, handed to `set` in each frame. It ends with `owner` when there is one.
  static Tween Value(Object* owner, float from, float to, float seconds, std::function<void(float)> set);

  static Tween Row(Object* owner = nullptr);
  Tween& Next(Tween tween);
  Tween& Beside(Tween tween);
  Tween& Wait(float seconds);
  Tween& Call(std::function<void()> call);

  Tween& After(float seconds) { return _delay = seconds, *this; }
  Tween& With(Ease ease) { return _ease = ease, *this; }
  Tween& By() { return _relative = true, *this; }  // the target is added to where it starts
  Tween& Unscaled() { return _unscaled = true, *this; }
  Tween& Named(std::string_view tag) { return _tag = tag, *this; }
  Tween& Times(int rounds) { return _rounds = rounds, *this; }
  Tween& Endless() { return _rounds = -1, *this; }
  Tween& ThereAndBack() { return _back = true, *this; }  // every second round runs backwards; not for rows
  Tween& Then(std::function<void()> done) { return _done = std::move(done), *this; }

  float Length() const;  // of all rounds, without the delay; infinite when there is no end

 private:
  friend class Tweens;
  struct Values {
    float at[4] = {};
  };
  enum class Property { None, Position, X, Y, Scale, Turn, Size, Alpha, Tint, TintAlpha, Value };

  static Tween Of(Object& object, Property property, Values to, float seconds);
  Values Read() const;
  void Write(const Values& values) const;
  bool HasLostItsObject() const;
  void Begin();
  void Restart();
  void Halt();
  void Play(double time);
  void PlayParts(double time);
  void Show(float share);

  Property _property = Property::None;
  Ref<Object> _object;
  Ref<Graphic> _graphic;
  bool _hasOwner = false;
  Values _from, _to, _goal;
  std::function<void(float)> _set;
  std::function<void()> _call, _done;
  float _seconds = 0, _delay = 0;
  Ease _ease = Ease::OutQuad;
  int _rounds = 1;
  bool _back = false, _relative = false, _unscaled = false;
  std::string _tag;

  // A row's parts and when each begins.
  struct Part;
  std::vector<Part> _parts;
  bool _isRow = false;
  float _lastPartAt = 0;

  // Where it stands.
  bool _begun = false, _ended = false;
  int _round = 0;
};

struct Tween::Part {
  float at;
  Tween tween;
};

// Everything that moves.
class Tweens {
 public:
  // The number names it for Stop and IsRunning.
  static int Start(Tween tween);
  static bool IsRunning(int number);
  static bool IsRunning(std::string_view tag);
  // A stopped tween stays where it is and calls nobody.
  static void Stop(int number);
  static void Stop(std::string_view tag);
  static void Stop(const Object& object);
  static void Pause(int number);
  static void Resume(int number);
  static void Reset();
  static size_t Count();

 private:
  struct Running;
  struct State;
  static State& The();
  static void MoveAll(double);
};

inline int Start(Tween tween) { return Tweens::Start(std::move(tween)); }

}  // namespace engine

#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Event.h"
#include "base/Fields.h"
#include "motion/Keys.h"
#include "scene/Component.h"

namespace engine {

// Plays small authored animations on its object and what lies in it: a word that springs in, a breathing
// button. The clips stand in a file of their own:
//
//   <clips>
//     <clip name="comboEff1" length="1.5">
//       <track of="text" what="scale">0 0.4; 0.18 1 back-out</track>
//       <track what="alpha">1.2 1; 1.5 0</track>
//     </clip>
//   </clips>
//
// `of` is a path below the object (none: the object itself); `what` is position, x, y, scale, turn, size,
// alpha, colour, sprite, shown, or Kind.field for any number of a component. The first clip begins whenever
// the object appears.
class Animator : public Component {
 public:
  std::string clips;   // address of the file
  bool waits = false;  // nothing plays before it is asked for
  float speed = 1;
  Fields(clips, waits, speed)

  // From its beginning, also when it is running already; the first keys hold at once.
  void Play(std::string_view clip, std::function<void()> atEnd = nullptr);
  void StopPlaying();
  std::string_view Playing() const;  // "" when nothing plays
  float Time() const { return _time; }
  float LengthOf(std::string_view clip) const;  // 0 when there is none
  // A clip begins, also anew; a clip is over, or another takes its place.
  Event<std::string_view> onEnter, onLeave;
  Event<std::string_view> onEnd;  // a clip has run to its end; a loop with every round

  void Created() override;
  void Shown() override;
  void Animate(float seconds) override;
  static void Reset();

  struct Clip;
  struct File;

 private:
  struct Target {  // what a track moves
    Ref<Object> object;
    Ref<Component> component;
    float* field = nullptr;
  };
  Target FindTarget(const Clip& clip, size_t track) const;
  void Leave();
  void Apply();

  std::shared_ptr<const File> _file;
  const Clip* _clip = nullptr;
  std::vector<Target> _targets;  // of the clip's tracks
  float _time = 0;
  std::function<void()> _atEnd;
};

}  // namespace engine

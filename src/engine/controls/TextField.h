#pragma once
#include <string>
#include <string_view>

#include "base/Event.h"
#include "base/Fields.h"
#include "input/Press.h"

namespace engine {

class Label;

// A line that the player writes. A tap on it begins the writing, a tap elsewhere ends it.
class TextField : public Pressable {
 public:
  Ref<Label> label;   // shows what is written
  Ref<Object> hint;   // seen while nothing is
  Ref<Object> caret;  // stands behind the last letter while the player writes
  int most = 0;       // letters; 0: as many as he likes
  Fields(label, hint, caret, most)

  Event<const std::string&> changed, entered;  // entered: with the enter key, or by leaving the field

  const std::string& Text() const { return _text; }
  void SetText(std::string_view text);

  // What the player types, from the window or from a script; it goes to the field that he writes in.
  // "\b" takes the last letter away, "\n" ends the line.
  static void Type(std::string_view typed);
  static bool IsWriting();    // the phone shows its letters as long as somebody writes
  static TextField* InUse();  // that he writes in; null when he doesn't

  void Created() override { Update(); }
  void EachFrame(double) override;
  void Hidden() override { Leave(); }
  void Pressed(const Finger& finger) override;

 private:
  void Take(const std::string& letter);
  void Leave();
  void Update();
  std::string _text, _typed;
  int _finger = -1;  // that pressed it last
};

}  // namespace engine

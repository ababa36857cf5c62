#include "controls/Button.h"

#include "assets/Pictures.h"
#include "base/Log.h"
#include "canvas/Image.h"
#include "motion/Tween.h"
#include "scene/World.h"

namespace engine {

namespace {
constexpr float downSeconds = 0.08f, upSeconds = 0.14f;
constexpr float shrunk = 0.95f;  // of a button without a pressed picture
std::function<void(Button&)> onPress;
Operator* askedLast = nullptr;

Button* FindBack(Object& in) {
  if (!in.IsShown()) return nullptr;
  Button* button = in.Get<Button>();
  if (button && button->isBack && Presses::At(in.ToScreen() * in.Rect().Center()) == &in) return button;
  for (auto& child : in.Children())
    if (Button* found = FindBack(*child)) return found;
  return nullptr;
}
}  // namespace

void Button::AskLast(Operator* everywhere) { askedLast = everywhere; }
void Button::OnPress(std::function<void(Button&)> listener) { onPress = std::move(listener); }

void Button::Created() {
  _scale = Owner().place.scale;
  if (content) _contentAt = content->place.offset;
  Graphic* graphic = Owner().Get<Graphic>();
  if (graphic) graphic->catches = true;
  Image* image = Owner().Get<Image>();
  if (!image || !image->sprite) return;
  _up = image->sprite;
  std::string name = image->sprite->name;
  if (name.ends_with("-on-pearl")) name.resize(name.size() - std::string_view("-on-pearl").size());
  _pressed = Pictures::Sheet().Find(name + "-pressed");
}

void Button::Hidden() {
  if (_down) Sink(false);
}

void Button::SetUsable(bool usable) {
  _usable = usable;
  if (!usable && _down) Sink(false);
}

void Button::Pressed(const Finger&) {
  if (!_usable) return;
  Sink(true);
  if (onPress) onPress(*this);
}

void Button::Released(const Finger&, bool onIt) {
  if (!_down) return;
  Sink(false);
  if (onIt) Tap();
}

void Button::Cancelled(const Finger&) {
  if (_down) Sink(false);
}

void Button::Sink(bool down) {
  _down = down;
  Image* image = Owner().Get<Image>();
  if (image && _pressed) image->sprite = down ? _pressed : _up;
  if (content) content->place.offset = _contentAt - Vec2{0, down ? sink : 0};
  if (_pressed || sink == 0) return;
  Tween change = Tween::Scale(Owner(), _scale * (down ? shrunk : 1), down ? downSeconds : upSeconds);
  Start(std::move(change.With(down ? Ease::OutQuad : Ease::OutBack).Unscaled()));
}

bool Button::PressBack() {
  for (auto& scene : World::Scenes())
    for (auto& root : scene->Roots())
      if (Button* back = FindBack(*root)) {
        back->Pressed({});
        back->Released({}, true);
        return true;
      }
  return false;
}

void Button::Tap() {
  if (tapped) return std::function(tapped)();
  if (tap.empty()) return;
  std::string operation = tap, with = argument,
              path = Owner().Path();  // the operation may destroy this button
  for (Object* above = &Owner(); above; above = above->Parent())
    if (auto who = above->Get<Operator>(); who && who->Operate(operation, with)) return;
  if (!askedLast || !askedLast->Operate(operation, with))
    Log::Error("{}: nobody here can \"{}\"", path, operation);
}

}  // namespace engine

/*
 * Describes changes to objects and graphics over time, and carries them out frame by frame. A
 * Tween is a plain value until Tweens::Start moves it into the one shared State. From then on
 * MoveAll gives it, once a frame, the time since its start, and Play works out from that time
 * alone which round it is in and what to write; a row passes the time on to its parts. The `_done`
 * of a part is called while its row plays, that of a started tween only after all have moved.
 * Stopping only marks a tween, and MoveAll removes it at its end.
 */
#include "motion/Tween.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "base/Clock.h"
#include "base/Failure.h"
#include "base/Random.h"
#include "canvas/Graphic.h"
#include "scene/World.h"

namespace engine {

namespace {
constexpr double sameMoment = 1e-5;  // frame steps add up to a round number only nearly
constexpr float endless = std::numeric_limits<float>::infinity();
}  // namespace

// --- describing ---

Tween Tween::Of(Object& object, Property property, Values to, float seconds) {
  Tween tween;
  tween._property = property;
  tween._object = object;
  tween._hasOwner = true;
  tween._to = to;
  tween._seconds = seconds;
  return tween;
}

Tween Tween::Move(Object& object, Vec2 to, float seconds) {
  return Of(object, Property::Position, {{to.x, to.y}}, seconds);
}
Tween Tween::MoveX(Object& object, float to, float seconds) {
  return Of(object, Property::X, {{to}}, seconds);
}
Tween Tween::MoveY(Object& object, float to, float seconds) {
  return Of(object, Property::Y, {{to}}, seconds);
}
Tween Tween::Scale(Object& object, float to, float seconds) { return Scale(object, Vec2{to, to}, seconds); }
Tween Tween::Scale(Object& object, Vec2 to, float seconds) {
  return Of(object, Property::Scale, {{to.x, to.y}}, seconds);
}
Tween Tween::Turn(Object& object, float degrees, float seconds) {
  return Of(object, Property::Turn, {{degrees}}, seconds);
}
Tween Tween::Size(Object& object, Vec2 to, float seconds) {
  return Of(object, Property::Size, {{to.x, to.y}}, seconds);
}
Tween Tween::Fade(Object& object, float alpha, float seconds) {
  return Of(object, Property::Alpha, {{alpha}}, seconds);
}

// The graphic's owner becomes the tween's object, so the tween ends when either of the two is
// gone.
Tween Tween::Tint(Graphic& graphic, Color to, float seconds) {
  Tween tween = Of(graphic.Owner(), Property::Tint, {{to.r, to.g, to.b, to.a}}, seconds);
  tween._graphic = graphic;
  return tween;
}

Tween Tween::FadeOnly(Graphic& graphic, float alpha, float seconds) {
  Tween tween = Of(graphic.Owner(), Property::TintAlpha, {{alpha}}, seconds);
  tween._graphic = graphic;
  return tween;
}

Tween Tween::Value(Object* owner, float from, float to, float seconds, std::function<void(float)> set) {
  Tween tween;
  tween._property = Property::Value;
  tween._object = owner;
  // Tells a tween that never had an owner from one whose owner has been destroyed, as `_object` is
  // empty in both cases.
  tween._hasOwner = owner != nullptr;
  tween._from.at[0] = from;
  tween._to.at[0] = to;
  tween._seconds = seconds;
  tween._set = std::move(set);
  return tween;
}

Tween Tween::Along(Object& object, Path path, float seconds) {
  // The bare reference to the object is good enough, because Play checks that the owner still
  // exists before it calls `set`.
  return Value(&object, 0, 1, seconds,
               [&object, path = std::move(path)](float share) { object.SetPosition(path.At(share)); });
}

Tween Tween::Shake(Object& object, Vec2 reach, float seconds, int jolts) {
  // One second with 5 jolts gives a count of 5: four offsets at 0.8, 0.6, 0.4 and 0.2 of the
  // reach, between two points of rest.
  int count = std::max(1, static_cast<int>(seconds * static_cast<float>(jolts)));
  std::vector<Vec2> offsets{{}};
  float direction = static_cast<float>(Random::OfBeauty().Real(0, 360));
  for (int i = 1; i < count; ++i) {
    direction += static_cast<float>(Random::OfBeauty().Real(90, 270));  // more or less back
    Transform turned = Transform::Of({}, direction, {1, 1});
    float left = 1 - static_cast<float>(i) / static_cast<float>(count);
    offsets.push_back(turned * Vec2{1, 0} * reach * left);
  }
  offsets.push_back({});
  Vec2 shaken;  // how far it is from where it would stand
  auto jolt = [&object, shaken,
               way = Path::Straight(std::move(offsets), Path::Pace::ByPoint)](float share) mutable {
    Vec2 next = way.At(share);
    // Only the difference to the last jolt is added, so whatever else changes the offset meanwhile
    // is kept, and the return to zero at the end takes out just what the shaking put in.
    object.place.offset += next - shaken;
    shaken = next;
  };
  return Value(&object, 0, 1, seconds, std::move(jolt)).With(Ease::Linear);
}

Tween Tween::Row(Object* owner) {
  Tween row;
  row._isRow = true;
  row._object = owner;
  row._hasOwner = owner != nullptr;
  return row;
}

// The new part begins where the row ends so far, and a Beside after it begins at that same moment.
// Scale for 0.18 s, Beside a Fade of 0.1 s, then Wait(0.5) make a row of 0.68 s, and a Call after
// that is due at 0.68.
Tween& Tween::Next(Tween tween) {
  _lastPartAt = _seconds;
  return Beside(std::move(tween));
}

Tween& Tween::Beside(Tween tween) {
  // Measured before the tween is moved into its part. An endless part makes the row infinitely
  // long, so nothing put after it with Next gets its turn.
  _seconds = std::max(_seconds, _lastPartAt + tween._delay + tween.Length());
  _parts.push_back({_lastPartAt, std::move(tween)});
  return *this;
}

Tween& Tween::Wait(float seconds) {
  _seconds += seconds;
  _lastPartAt = _seconds;
  return *this;
}

Tween& Tween::Call(std::function<void()> call) {
  // Without a property and with a length of 0, it ends the first time it is played, and Play makes
  // the call at that end.
  Tween tween;
  tween._call = std::move(call);
  return Next(std::move(tween));
}

// --- moving ---

Tween::Values Tween::Read() const {
  Object* object = _object.Get();
  switch (_property) {
    case Property::Position:
      return {{object->Position().x, object->Position().y}};
    case Property::X:
      return {{object->Position().x}};
    case Property::Y:
      return {{object->Position().y}};
    case Property::Scale:
      return {{object->place.scale.x, object->place.scale.y}};
    case Property::Turn:
      return {{object->place.turn}};
    case Property::Size:
      return {{object->Size().x, object->Size().y}};
    case Property::Alpha:
      return {{object->alpha}};
    case Property::Tint:
      return {{_graphic->color.r, _graphic->color.g, _graphic->color.b, _graphic->color.a}};
    case Property::TintAlpha:
      return {{_graphic->color.a}};
    case Property::Value:
    case Property::None:
      break;
  }
  // A Value starts from the number it was given; there is nothing to read it from.
  return _from;
}

void Tween::Write(const Values& values) const {
  Object* object = _object.Get();
  const float* v = values.at;
  switch (_property) {
    case Property::Position:
      object->SetPosition({v[0], v[1]});
      break;
    case Property::X:
      // The other coordinate is taken as it is now, so a MoveX and a MoveY can work on one object
      // at the same time.
      object->SetPosition({v[0], object->Position().y});
      break;
    case Property::Y:
      object->SetPosition({object->Position().x, v[0]});
      break;
    case Property::Scale:
      object->place.scale = {v[0], v[1]};
      break;
    case Property::Turn:
      object->place.turn = v[0];
      break;
    case Property::Size:
      object->SetSize({v[0], v[1]});
      break;
    case Property::Alpha:
      object->alpha = v[0];
      break;
    case Property::Tint:
      _graphic->color = {v[0], v[1], v[2], v[3]};
      break;
    case Property::TintAlpha:
      _graphic->color.a = v[0];
      break;
    case Property::Value:
      _set(v[0]);
      break;
    case Property::None:
      break;
  }
}

float Tween::Length() const { return _rounds < 0 ? endless : _seconds * static_cast<float>(_rounds); }

// With `_begun` cleared, the next Play reads the starting values anew. A part with By therefore
// goes on from where the last round has left it.
void Tween::Restart() {
  _begun = _ended = false;
  _round = 0;
  for (Part& part : _parts) part.tween.Restart();
}

// Ends the parts too, so that a row inside this one, which may be in the middle of playing, stops
// as well.
void Tween::Halt() {
  _ended = true;
  for (Part& part : _parts) part.tween.Halt();
}

bool Tween::HasLostItsObject() const {
  bool isOnGraphic = _property == Property::Tint || _property == Property::TintAlpha;
  return (_hasOwner && !_object) || (isOnGraphic && !_graphic);
}

void Tween::Begin() {
  _begun = true;
  _from = Read();
  // The sum goes into `_goal` and `_to` stays as described, because a row's part begins again in
  // each round. By 10 from 5 leads to 15, and in the next round from 15 to 25.
  _goal = _to;
  if (_relative)
    for (int i = 0; i < 4; ++i) _goal.at[i] += _from.at[i];
}

// Brings it to `time` seconds after its start. Everything that was due on the way happens, in order, unless
// one of those who are called stops it.
void Tween::Play(double time) {
  time -= _delay;
  if (_ended || time < -sameMoment) return;
  if (HasLostItsObject()) return Halt();
  if (!_begun) Begin();

  bool ends = time >= Length() - sameMoment;
  // Three rounds of 0.5 s at a time of 1.2 give round 2, counted from 0, and 0.2 s within it. At
  // the end it is the last round at its full length, not the beginning of one more.
  int round = ends ? _rounds - 1 : _seconds > 0 ? static_cast<int>((time + sameMoment) / _seconds) : 0;
  double within = ends ? _seconds : time - static_cast<double>(round) * _seconds;
  if (_isRow) {
    // Rounds that a long frame has passed over are played to their end one by one, so that no call
    // in them is left out. A tween that is no row needs only its latest state.
    for (; _round < round; ++_round) {
      PlayParts(_seconds);
      if (_ended) return;
      for (Part& part : _parts) part.tween.Restart();
    }
    PlayParts(within);
  } else if (_property != Property::None) {
    float share = ends || _seconds <= 0 ? 1 : std::clamp(static_cast<float>(within / _seconds), 0.f, 1.f);
    // Odd rounds run backwards, so an even number of rounds ends where it started.
    Show(_back && round % 2 == 1 ? 1 - share : share);
  }
  // A call made by a part or by `set` may have stopped this tween in the meantime; it then makes
  // no call of its own.
  if (!ends || _ended) return;
  _ended = true;
  if (_call) _call();
}

void Tween::Show(float share) {
  share = Eased(_ease, share);
  Values now = _goal;  // the end is met exactly
  if (share != 1)
    for (int i = 0; i < 4; ++i) now.at[i] = Mix(_from.at[i], _goal.at[i], share);
  Write(now);
}

void Tween::PlayParts(double time) {
  for (Part& part : _parts) {
    Tween& tween = part.tween;
    if (_ended) return;
    // Keeps a finished part from writing its end again in each frame and from calling its `_done`
    // twice in a round.
    if (tween._ended) continue;
    tween.Play(time - part.at);
    // Halting the row marks its parts as ended too, so `_ended` of the row has to be asked as
    // well: a stopped row calls nobody. A part that lost its object is silent, but the row goes
    // on.
    if (tween._ended && tween._done && !_ended && !tween.HasLostItsObject()) tween._done();
  }
}

// --- everything that moves ---

struct Tweens::Running {
  int number;
  Tween tween;
  int64_t startFrame;
  double startTime;
  std::optional<double> pausedAt;
  bool stopped = false;

  // Start, pause and progress all have to use this same clock. The outermost tween decides which
  // one it is; a part's own `_unscaled` is not asked.
  double Now() const { return tween._unscaled ? Clock::Unscaled() : Clock::Game(); }
  double Due() const { return startTime + tween._delay + tween.Length(); }
  void Stop() {
    stopped = true;
    tween.Halt();
  }
};

struct Tweens::State {
  // Held by pointer so that each Running stays where it is when a callback starts another tween
  // and the vector grows.
  std::vector<std::unique_ptr<Running>> running;
  std::vector<Running*> ended;  // of this frame
  int last = 0;

  Running* Find(int number) const {
    auto found = std::ranges::find(running, number, [](auto& r) { return r->number; });
    return found == running.end() || (*found)->stopped ? nullptr : found->get();
  }
};

Tweens::State& Tweens::The() {
  static State state;
  return state;
}

// Numbers count up from 1, so 0 never names a tween.
int Tweens::Start(Tween tween) {
  World::Attend(World::Moment::Tweens, &MoveAll);
  World::Attend(World::Moment::Reset, [](double) { Reset(); });
  State& state = The();
  state.running.push_back(std::make_unique<Running>(++state.last, std::move(tween), Clock::Frame()));
  // Set only now, because Now asks the tween that has just been moved in which clock it follows.
  state.running.back()->startTime = state.running.back()->Now();
  return state.last;
}

void Tweens::MoveAll(double) {
  State& state = The();
  // The count is taken beforehand: tweens that a callback starts during the loop are left for the
  // next frame.
  for (size_t i = 0, count = state.running.size(); i < count; ++i) {
    Running& running = *state.running[i];
    if (running.stopped || running.pausedAt || running.startFrame == Clock::Frame()) continue;
    if (!Guarded([&] { running.tween.Play(running.Now() - running.startTime); })) running.Stop();
    if (running.tween._ended && !running.stopped) state.ended.push_back(&running);
  }
  // Whoever was due first is told first, however long the frame was.
  std::ranges::sort(state.ended, [](Running* a, Running* b) {
    // Those due at the same time are told in the order in which they were started.
    return std::pair(a->Due(), a->number) < std::pair(b->Due(), b->number);
  });
  for (Running* running : state.ended) {
    // Marked before its `_done` is called, so that inside the call the tween no longer counts as
    // running.
    if (std::exchange(running->stopped, true)) continue;  // somebody before it stopped it
    if (running->tween._done && !running->tween.HasLostItsObject()) Guarded(running->tween._done);
  }
  state.ended.clear();
  std::erase_if(state.running, [](auto& running) { return running->stopped; });
}

bool Tweens::IsRunning(int number) { return The().Find(number) != nullptr; }

bool Tweens::IsRunning(std::string_view tag) {
  return std::ranges::any_of(The().running, [&](auto& r) { return r->tween._tag == tag && !r->stopped; });
}

void Tweens::Stop(int number) {
  if (Running* running = The().Find(number)) running->Stop();
}

void Tweens::Stop(std::string_view tag) {
  for (auto& running : The().running)
    if (running->tween._tag == tag) running->Stop();
}

void Tweens::Stop(const Object& object) {
  for (auto& running : The().running) {
    // A row that belongs to nobody is on the object that it moves first.
    const Tween* tween = &running->tween;
    // The row is stopped as a whole. Its later parts are not looked at, and a row with an owner is
    // found by that owner alone.
    if (tween->_isRow && !tween->_hasOwner && !tween->_parts.empty()) tween = &tween->_parts.front().tween;
    if (tween->_object == &object) running->Stop();
  }
}

void Tweens::Pause(int number) {
  Running* running = The().Find(number);
  // A second Pause changes nothing, so the time of the first one counts.
  if (running && !running->pausedAt) running->pausedAt = running->Now();
}

void Tweens::Resume(int number) {
  Running* running = The().Find(number);
  if (!running || !running->pausedAt) return;
  // Started at 10, paused at 12 and resumed at 17, it now counts from 15 and goes on with the 2
  // seconds it had already played.
  running->startTime += running->Now() - *running->pausedAt;
  running->pausedAt.reset();
}

// Includes stopped tweens that MoveAll has not yet removed.
size_t Tweens::Count() { return The().running.size(); }
void Tweens::Reset() { The() = State(); }

}  // namespace engine

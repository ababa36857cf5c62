/*
 * Keeps the scenes and drives the game in frames. A frame goes from the clock, a pending scene
 * change and the touches through starting, steps, tweens and motion to the late work, and then
 * frees what was destroyed. Scenes, components sorted by the calls they want, and the dead all lie
 * in the one State behind The(). Its first scene is the kept one, which Kept makes on demand and
 * Unload leaves alone.
 */
#include "scene/World.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "assets/Mistakes.h"
#include "base/Clock.h"
#include "base/Failure.h"
#include "base/Worker.h"
#include "device/Preferences.h"
#include "input/Touches.h"
#include "scene/Template.h"

namespace engine {

namespace {

struct State {
  std::vector<std::unique_ptr<Scene>> scenes;  // the first one outlives the others
  Scene* active = nullptr;
  std::string next;  // the scene that replaces the others with the next frame

  // In order of creation; a gap is one that was destroyed.
  std::vector<Ref<Component>> eachFrame, motion, afterFrame, appNotices;
  std::vector<Ref<Component>> toStart;

  std::vector<std::unique_ptr<Object>> deadObjects;
  std::vector<std::unique_ptr<Component>> deadComponents;
  std::vector<std::unique_ptr<Scene>> deadScenes;

  std::map<int, std::function<void(Scene&)>> listeners;
  int lastListener = 0;
  bool away = false, quitting = false;  // the player, the game
};

State& The() {
  static State state;
  return state;
}

// Lies outside State on purpose of order: World::Reset replaces State and still calls the parts
// afterwards, and they stay attended for the next game.
std::vector<void (*)(double)>& PartsOf(World::Moment moment) {
  static std::map<World::Moment, std::vector<void (*)(double)>> parts;
  return parts[moment];
}

void CallParts(World::Moment moment, double seconds = 0) {
  auto& parts = PartsOf(moment);
  for (size_t i = 0; i < parts.size(); ++i)  // one may bring another
    Guarded([part = parts[i], seconds] { part(seconds); });
}

// Calls those that are there now; who is created meanwhile has its turn in the next frame. One that fails
// costs the player its own part of the frame, not the game.
template <class Call>
void ForEach(std::vector<Ref<Component>>& components, Call call) {
  // The count is taken beforehand and the list is read by index, because a call may add components
  // and make the vector move. Gaps are closed only after the loop, so that no index shifts under
  // it.
  for (size_t i = 0, count = components.size(); i < count; ++i)
    if (Component* component = components[i].Get())
      Guarded([&] { call(*component); }, [&] { return component->Owner().Path(); });
  std::erase_if(components, [](auto& component) { return !component; });
}

}  // namespace

void World::Pass(double seconds) {
  // Equal frames, none longer than longestFrame: 2.5 of them become 3 frames of about 0.83 each.
  // The small subtraction keeps a rounding error just above 3 from making a fourth. Zero seconds
  // give no frame.
  int frames = static_cast<int>(std::ceil(seconds / longestFrame - 1e-6));
  for (int i = 0; i < frames; ++i) Frame(seconds / frames);
}

void World::PassMeasured(double seconds) {
  constexpr double jitter = 0.1;
  seconds = std::min(seconds, longestPause);
  double frames = seconds / longestFrame, whole = std::round(frames);
  // A measured 2.05 frames counts as exactly 2, where Pass would otherwise make 3 shorter ones;
  // 2.5 stays as it is. Without whole > 0, a time of 0.05 frames would be rounded away.
  bool isNearlyWhole = whole > 0 && std::abs(frames - whole) < jitter;
  Pass(isNearlyWhole ? whole * longestFrame : seconds);
}

void World::Frame(double seconds) {
  State& state = The();
  Clock::Advance(seconds);
  if (!state.next.empty()) ReplaceScenes();
  CallParts(Moment::Begin, seconds);
  Touches::Latch();
  CallParts(Moment::Fingers, seconds);
  StartNew();
  WaitingLine::Of(Phase::Awaits).GoOn();
  ForEach(state.eachFrame, [](Component& component) {
    if (component._shown && component._started) component.EachFrame(Clock::Step());
  });
  WaitingLine::Of(Phase::Steps).GoOn();
  CallParts(Moment::Tweens, seconds);
  // Unlike the two other rounds this one does not ask for _started, so Animate can come before
  // Started.
  ForEach(state.motion, [](Component& component) {
    if (component._shown) component.Animate(static_cast<float>(Clock::Step()));
  });
  CallParts(Moment::Particles, seconds);
  ForEach(state.afterFrame, [](Component& component) {
    if (component._shown && component._started) component.AfterFrame();
  });
  CallParts(Moment::Late, seconds);
  FreeDestroyed();
  Worker::AfterFrame();
}

void World::StartNew() {
  auto& toStart = The().toStart;
  for (size_t i = 0; i < toStart.size(); ++i) {  // a start may create more
    Component* component = toStart[i].Get();
    // A hidden one is skipped and still leaves the list below, so it needs another WillStart to
    // get its turn. _started is set before the call, so a start that fails is not repeated.
    if (!component || component->_started || !component->_shown) continue;
    component->_started = true;
    Guarded([&] { component->Started(); }, [&] { return component->Owner().Path(); });
  }
  toStart.clear();
}

// A dying object's routines and fields may hold the last handle on others, so this goes on until nothing is
// left.
void World::FreeDestroyed() {
  State& state = The();
  while (!state.deadObjects.empty() || !state.deadComponents.empty()) {
    // The lists are emptied into locals first, because destructors may bury more while these die;
    // that goes into the fresh lists and is the next round's work.
    auto objects = std::exchange(state.deadObjects, {});
    auto components = std::exchange(state.deadComponents, {});
  }
  state.deadScenes.clear();
}

Scene* World::LoadBeside(std::string_view name) {
  const TemplateNode* from = Templates::Find(name);
  if (!from) return nullptr;
  State& state = The();
  Kept();  // comes first
  state.scenes.push_back(std::unique_ptr<Scene>(new Scene(name)));
  Scene& scene = *state.scenes.back();
  // Must come before the roots are made, since an object without a parent goes into the active
  // scene.
  state.active = &scene;
  for (const TemplateNode& root : from->children) {
    Object* object = Object::Make(&root);
    std::string_view rootName = object->Name();
    constexpr std::string_view copy = "(Clone)";
    if (rootName.ends_with(copy))
      object->Rename(std::string(rootName.substr(0, rootName.size() - copy.size())));
  }
  // Goes through a copy, so that a listener may add or remove listeners during its call.
  for (auto& [id, listener] : std::map(state.listeners)) Guarded([&] { listener(scene); });
  return &scene;
}

void World::Load(std::string_view name) { The().next = name; }
bool World::IsLeaving() { return !The().next.empty(); }

void World::ReplaceScenes() {
  State& state = The();
  // Emptied before anything is loaded, so a missing scene is not tried again each frame, and a
  // Load called during the change is kept for the next one.
  std::string name = std::exchange(state.next, {});
  if (!Templates::Find(name)) return;  // better the old scene than none
  std::vector<std::string> old;
  for (auto& scene : state.scenes) old.push_back(scene->Name());
  for (size_t i = 1; i < old.size(); ++i) Unload(old[i]);
  LoadBeside(name);
}

void World::Unload(std::string_view name) {
  Scene* scene = FindScene(name);
  if (!scene || scene == &Kept()) return;
  while (!scene->_roots.empty()) scene->_roots.back()->Destroy();
  State& state = The();
  auto place = std::ranges::find(state.scenes, scene, [](auto& s) { return s.get(); });
  if (place == state.scenes.end()) return;  // whoever was told unloaded it too
  state.deadScenes.push_back(std::move(*place));
  state.scenes.erase(place);
  if (state.active == scene) state.active = state.scenes.back().get();
}

Scene& World::Kept() {
  auto& scenes = The().scenes;
  if (scenes.empty()) scenes.push_back(std::unique_ptr<Scene>(new Scene("Kept")));
  return *scenes.front();
}

Scene& World::Active() {
  Scene& kept = Kept();
  return The().active ? *The().active : kept;
}

Scene* World::FindScene(std::string_view name) {
  for (auto& scene : The().scenes)
    if (scene->Name() == name) return scene.get();
  return nullptr;
}

std::span<const std::unique_ptr<Scene>> World::Scenes() { return The().scenes; }

int World::OnLoaded(std::function<void(Scene&)> listener) {
  The().listeners[++The().lastListener] = std::move(listener);
  return The().lastListener;
}

void World::Unlisten(int id) { The().listeners.erase(id); }

// The fingers are elsewhere now, and the system may end the game without another word.
void World::Pause() {
  The().away = true;
  Touches::CancelAll();
  ForEach(The().appNotices, [](Component& component) { component.Paused(); });
  CallParts(Moment::Pause);
  // Last, so that what the components and parts put into the preferences while pausing is saved as
  // well.
  Preferences::SaveNow();
}
void World::Resume() {
  The().away = false;
  CallParts(Moment::Resume);
  ForEach(The().appNotices, [](Component& component) { component.Resumed(); });
}
// Whoever ends the game leaves it first, and comes back to where he was.
void World::Quit() {
  // The flag is up before anyone is told, so IsQuitting is already true in Paused and Quits, and a
  // second Quit does nothing.
  if (std::exchange(The().quitting, true)) return;
  if (!The().away) Pause();
  ForEach(The().appNotices, [](Component& component) { component.Quits(); });
}
bool World::IsQuitting() { return The().quitting; }
bool World::IsAway() { return The().away; }

void World::Attend(Moment moment, void (*part)(double)) {
  auto& parts = PartsOf(moment);
  if (std::ranges::find(parts, part) == parts.end()) parts.push_back(part);
}

void World::Register(Component& component) {
  State& state = The();
  if (component._wants & WantsEachFrame) state.eachFrame.push_back(component);
  if (component._wants & WantsMotion) state.motion.push_back(component);
  if (component._wants & WantsAfterFrame) state.afterFrame.push_back(component);
  if (component._wants & WantsAppNotices) state.appNotices.push_back(component);
}

void World::WillStart(Component& component) { The().toStart.push_back(component); }

void World::Bury(std::unique_ptr<Object> object) { The().deadObjects.push_back(std::move(object)); }
void World::Bury(std::unique_ptr<Component> component) {
  The().deadComponents.push_back(std::move(component));
}

void World::Reset() {
  State& state = The();
  for (auto& scene : state.scenes)
    while (!scene->_roots.empty()) scene->_roots.back()->Destroy();
  // Before State is replaced, because dying objects may still bury others in it.
  FreeDestroyed();
  state = State();
  CallParts(Moment::Reset);
  Touches::Reset();
  Mistakes::Reset();
  ForgetFailures();
  Clock::Reset();
}

}  // namespace engine

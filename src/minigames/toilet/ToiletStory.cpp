#include "minigames/toilet/ToiletStory.h"

#include <algorithm>

#include "base/Clock.h"
#include "minigames/lever/Lever.h"
#include "modes/minigames/MiniGameHub.h"
#include "motion/Skeleton.h"
#include "motion/Tween.h"
#include "physics/Body.h"
#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

using namespace engine;

namespace game {

namespace {

constexpr float levelWithin = 5;                   // degrees
constexpr float wholeWay = 930, usualSpeed = 150;  // canvas units, and those a second
constexpr float walkPace = 0.5f;                   // of his animation, which is made for half speed
constexpr int lastSeconds = 6;                     // that are heard

constexpr std::string_view surprise = "Assets/AssetBundleGroup/MiniGame/Wc/Resource/Sound/fail_surprise.mp3";

void PlayLater(Object& owner, float seconds, std::string_view sound) {
  Start(Tween::Row(&owner).Wait(seconds).Call([sound] { ManagerAudio::PlaySound(sound); }));
}

}  // namespace

Object& ToiletStory::Otter() const { return Owner().Part("otter"); }

void ToiletStory::Prepare() {
  const Object& hut = Owner().Part("WC");
  _start = Otter().Position().x;
  _door = hut.Position().x - hut.Size().x * hut.place.scale.x;
  Otter().Part<Body>().isFrozen = true;
  TheLever().Freeze();
}

void ToiletStory::Begin() {
  Play();
  Run(KeepPace());
}

Task<> ToiletStory::KeepPace() {
  constexpr double seconds = 0.5;
  for (;;) {
    float walk = MiniGameHub::Instance().lever.Difficulty().WalkSeconds();
    _speed = walk > 0 ? wholeWay / walk : usualSpeed;
    co_await engine::Seconds(seconds);
  }
}

void ToiletStory::GoesOn() {
  Otter().Part<Body>().isFrozen = false;
  TheLever().Free();
}
void ToiletStory::StandsStill() { Otter().Part<Body>().isFrozen = true; }

void ToiletStory::PlayFrame(float seconds) {
  float x = Otter().Position().x;
  bool isLevel = TheLever().IsLevel(levelWithin);
  if (!isLevel && TheLever().Angle() <= levelWithin) return;
  if (x > _door) return Arrive();
  if (isLevel) {
    Hurry("walk", walkPace);
    Step(_speed * seconds);
  } else {
    Hurry("bieniao", 1);
    if (x > _start) Step(-_speed * seconds);
  }
}

void ToiletStory::Hurry(std::string_view how, float pace) {
  auto& figure = Otter().Part<Skeleton>();
  Act(figure, how);
  figure.speed = pace;
}

void ToiletStory::Step(float way) { Otter().place.offset.x += way; }

float ToiletStory::Way() const { return std::clamp((Otter().Position().x - _start) / wholeWay, 0.f, 1.f); }

void ToiletStory::Ticked(int secondsLeft) {
  constexpr float late = 0.4f;
  if (secondsLeft > lastSeconds) return;
  Start(Tween::Row(&Owner()).Wait(late).Call([this] {
    if (IsPlaying()) ManagerAudio::PlaySound("countDown");
  }));
}

void ToiletStory::Arrive() {
  if (!Decide(Ending::Won)) return;
  ManagerAudio::PlaySound("laugh");
  PlayLater(Owner(), 1, "ok");
  Hurry("walk", 1);
  Run(GoIn());
  ShowEnding();
}

// The door closes behind him, and the whole hut is relieved.
Task<> ToiletStory::GoIn() {
  constexpr float seconds = 0.45f, farther = 0.8f, swell = 0.1f;
  Object &hut = Owner().Part("WC"), &open = Owner().Part("open"), &otter = Otter();
  hut.Hide();
  open.Show();
  Vec2 inside{(_door + hut.Position().x) / 2, hut.Position().y};
  Start(Tween::Move(otter, inside, seconds).With(Ease::Linear));
  Start(Tween::Scale(otter, farther, seconds).With(Ease::Linear));
  co_await engine::Seconds(seconds);
  otter.Hide();
  open.Hide();
  hut.Show();
  ManagerAudio::PlaySound("knock");
  Vec2 scale = hut.place.scale;
  Start(Tween::Row(&hut)
            .Next(Tween::Scale(hut, scale * Vec2{1.08f, 0.92f}, swell))
            .Next(Tween::Scale(hut, scale * Vec2{0.96f, 1.06f}, swell))
            .Next(Tween::Scale(hut, scale, 2 * swell).With(Ease::OutBack)));
}

void ToiletStory::TimeIsUp() {
  if (!Decide(Ending::Lost)) return;
  ManagerAudio::PlaySound(surprise);
  PlayLater(Owner(), 0.5f, "gameOver");
  Act(Otter().Part<Skeleton>(), "sad", false);
  Otter().Part<Skeleton>().speed = 1;
  ShowEnding();
}

}  // namespace game

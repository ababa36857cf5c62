#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <fstream>

#include "assets/Files.h"
#include "base/Random.h"
#include "scene/World.h"
#include "sound/AudioChannel.h"
#include "sound/Mixer.h"

using namespace engine;

namespace {

constexpr int kRate = AudioClip::rate;

// A clip of that many seconds whose frames can be told apart: it climbs from 0 to `top`, on the left only
// half as high.
std::shared_ptr<const AudioClip> Climb(double seconds, int top = 8000) {
  auto frames = static_cast<int>(seconds * kRate);
  std::vector<int16_t> samples;
  for (int i = 0; i < frames; ++i) {
    auto sample = static_cast<int16_t>(static_cast<int64_t>(top) * i / frames);
    samples.insert(samples.end(), {static_cast<int16_t>(sample / 2), sample});
  }
  return std::make_shared<AudioClip>("climb", samples);
}

class Sounds : public testing::Test {
 protected:
  void SetUp() override { Mixer::Reset(); }
  void TearDown() override { Mixer::Reset(); }

  std::vector<Frame> Hear(double seconds) {
    std::vector<Frame> heard(static_cast<size_t>(seconds * kRate));
    Mixer::Mix(heard);
    return heard;
  }
  // The largest step between neighbours: a click is a large one.
  float Roughness(const std::vector<Frame>& heard, size_t from = 0) {
    float largest = 0;
    for (size_t i = from + 1; i < heard.size(); ++i) {
      largest = std::max(largest, std::abs(heard[i].right - heard[i - 1].right));
    }
    return largest;
  }
};

}  // namespace

TEST_F(Sounds, AreMixedAsTheyWere) {
  Mixer::Start({.clip = Climb(0.1)});
  Mixer::Start({.clip = Climb(0.1), .volume = 0.5f});
  auto heard = Hear(0.2);
  EXPECT_NEAR(heard[2205].right, 1.5f * 4000 / 32768, 1e-4f);
  EXPECT_NEAR(heard[2205].left, 1.5f * 2000 / 32768, 1e-4f);
  EXPECT_EQ(heard[4500].right, 0);

  Mixer::Reset();
  Mixer::Start({.clip = Climb(0.1), .pan = 1, .pitch = 2});  // over in half the time, right only
  heard = Hear(0.2);
  EXPECT_NEAR(heard[1102].right, 4000.0f / 32768, 1e-4f);
  EXPECT_EQ(heard[1102].left, 0);
  EXPECT_EQ(heard[2300].right, 0);
}

TEST_F(Sounds, ManyAtOnceAreNeverCutOff) {
  for (int i = 0; i < 20; ++i) Mixer::Start({.clip = Climb(0.1, 32000)});
  auto heard = Hear(0.1);
  for (const Frame& frame : heard) ASSERT_LE(frame.right, 1);
  EXPECT_GT(heard[2205].right, 0.95f);
}

TEST_F(Sounds, WaitWhileThePlayerIsElsewhere) {
  int voice = Mixer::Start({.clip = Climb(0.1)});
  World::Pause();
  World::Pass(1);
  EXPECT_TRUE(Mixer::IsPlaying(voice));
  World::Resume();
  World::Pass(0.2);
  EXPECT_FALSE(Mixer::IsPlaying(voice));
}

TEST_F(Sounds, ChangeWithoutAClick) {
  AudioChannel channel;
  channel.SetClip(std::make_shared<AudioClip>("steady", std::vector<int16_t>(kRate, 16000)));
  channel.SetLoop(true);
  channel.Play();
  EXPECT_LT(Roughness(Hear(0.1)), 0.01f);  // a loop comes up softly
  void (*changes[])(AudioChannel&) = {
      [](AudioChannel& it) { it.SetVolume(0.2f); }, [](AudioChannel& it) { it.SetVolume(1); },
      [](AudioChannel& it) { it.SetMute(true); },   [](AudioChannel& it) { it.SetMute(false); },
      [](AudioChannel& it) { it.Pause(); },         [](AudioChannel& it) { it.Play(); },
      [](AudioChannel& it) { it.Stop(); }};
  for (auto change : changes) {
    float before = Hear(0.05).back().right;
    change(channel);
    auto heard = Hear(0.05);
    EXPECT_LT(std::abs(heard[0].right - before), 0.01f);
    EXPECT_LT(Roughness(heard), 0.01f);
    EXPECT_GT(std::abs(heard.back().right - before), 0.1f);
  }
}

TEST_F(Sounds, OneFadesIntoTheOther) {
  auto steady = std::make_shared<AudioClip>("steady", std::vector<int16_t>(4 * kRate, 16000));
  int old = Mixer::Start({.clip = steady});
  Mixer::FadeTo(old, 0, 1);
  Mixer::Start({.clip = steady, .fadeIn = 1});
  auto heard = Hear(1.2);
  for (const Frame& frame : heard) ASSERT_NEAR(frame.right, 16000.0f / 32768, 0.01f);
}

// The round must go the same way with and without a speaker, so frames decide, not samples.
TEST_F(Sounds, EndWithTheGamesClock) {
  AudioChannel channel;
  channel.SetClip(Climb(0.1));
  EXPECT_FALSE(channel.IsPlaying());
  channel.Play();
  World::Pass(5 / 60.0);
  EXPECT_TRUE(channel.IsPlaying());

  channel.Pause();
  EXPECT_FALSE(channel.IsPlaying());
  World::Pass(1);
  channel.Play();  // the last sixtieth is still to come
  EXPECT_TRUE(channel.IsPlaying());
  World::Pass(1 / 60.0);
  EXPECT_FALSE(channel.IsPlaying());

  channel.SetLoop(true);
  channel.Play();
  World::Pass(10);
  EXPECT_TRUE(channel.IsPlaying());
  channel.SetLoop(false);
  World::Pass(0.1);
  EXPECT_FALSE(channel.IsPlaying());
}

TEST_F(Sounds, AReusedChannelBeginsAnew) {
  AudioChannel channel;
  auto clip = Climb(1);
  channel.SetClip(clip);
  channel.Play();
  Hear(0.5);
  channel.Pause();
  channel.SetClip(clip);
  Hear(0.1);  // the old one's last breath
  channel.Play();
  EXPECT_LT(Hear(0.01).back().right, 0.01f);
}

TEST_F(Sounds, OneShotsFollowTheirChannel) {
  AudioChannel channel;
  channel.SetVolume(0.5f);
  std::vector<std::string> started;
  Mixer::Listen(
      [&](const Sound& sound) { started.push_back(fmt::format("{} {}", sound.clip->Name(), sound.volume)); });
  channel.PlayOneShot(Climb(0.1), 0.5f);
  channel.PlayOneShot(Climb(0.5));
  channel.PlayOneShot(nullptr);
  EXPECT_EQ(started, (std::vector<std::string>{"climb 0.25", "climb 0.5"}));
  World::Pass(0.2);
  EXPECT_TRUE(channel.IsPlaying());
  World::Pass(0.4);
  EXPECT_FALSE(channel.IsPlaying());
  {
    AudioChannel gone;
    gone.PlayOneShot(Climb(1));
  }
  Hear(0.1);
  EXPECT_EQ(Hear(0.1).back().right, 0);
}

TEST_F(Sounds, MusicComesRoundWithoutASeam) {
  Files::SetFolder("build/content");
  auto music = AudioClips::Find("Assets/Music/save_car_bg.mp3");
  ASSERT_TRUE(music);
  ClipReader reader(music);
  std::vector<Frame> once(static_cast<size_t>(music->Length() * kRate + 0.5));
  ASSERT_EQ(reader.Read(once), once.size());

  Mixer::Start({.clip = music, .loops = true});
  Hear(music->Length() - 0.1);
  auto heard = Hear(0.2);
  size_t seam = 4410, first = once.size() - seam;
  for (size_t i = 0; i < seam; ++i) {
    ASSERT_NEAR(heard[i].right, once[first + i].right, 1e-4f);
    ASSERT_NEAR(heard[seam + i].right, once[i].right, 1e-4f);
  }
  EXPECT_LE(std::abs(once.front().right - once.back().right), 0.01f);
}

TEST_F(Sounds, SoundsThatNobodyPlaysGiveTheirMemoryBack) {
  Files::SetFolder("build/content");
  AudioChannel channel;
  channel.SetClip(AudioClips::Find("save_car_bg"));
  std::weak_ptr<const AudioClip> unheard = AudioClips::Find("blockDown");
  ASSERT_FALSE(unheard.expired());
  AudioClips::ForgetUnused();
  EXPECT_TRUE(unheard.expired());
  EXPECT_EQ(AudioClips::Find("save_car_bg"), channel.Clip());
}

TEST_F(Sounds, DamagedFilesAreSilent) {
  auto file = std::filesystem::path(testing::TempDir()) / "tideline-damaged.ogg";
  ASSERT_TRUE(Files::WriteFile(file, "OggS and nothing that could be heard, for a good while"));
  EXPECT_FALSE(AudioClip::Read(file));
  std::filesystem::remove(file);
  EXPECT_EQ(Mixer::Start({.clip = AudioClips::Find("nowhere")}), 0);
}

TEST_F(Sounds, DamagedMusicPlaysOrIsSilent) {
  Files::SetFolder("build/content");
  std::string whole = *Files::Read("save_car_bg", ".ogg");
  std::string file = testing::TempDir() + "tideline-damaged.ogg";
  Random random(3);
  std::vector<Frame> heard(kRate);
  for (int run = 0; run < 60; ++run) {
    std::string damaged = whole;
    // Its beginning tells the player how to unpack the rest.
    int end = std::min(run % 2 ? 5000 : 100'000, static_cast<int>(damaged.size()) - 1);
    for (int i = 0; i < 8; ++i)
      damaged[static_cast<size_t>(random.Int(0, end))] = static_cast<char>(random.Int(0, 255));
    std::ofstream(file, std::ios::binary) << damaged;
    auto clip = AudioClip::Read(file);
    if (clip) ClipReader(clip).Read(heard);
  }
  std::filesystem::remove(file);
}

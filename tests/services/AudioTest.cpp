#include <algorithm>

#include "services/FreshServices.h"
#include "services/audio/ManagerAudio.h"
#include "sound/Mixer.h"
#include "state/player/Milestones.h"

namespace game {

using namespace engine;

namespace {

struct Audio : FreshServices {
  std::vector<std::string> heard;
  int listener = 0;
  Ref<Object> screen;

  void SetUp() override {
    FreshServices::SetUp();
    Mixer::Reset();
    listener = Mixer::Listen(
        [&](const Sound& sound) { heard.push_back(fmt::format("{} {}", sound.clip->Name(), sound.volume)); });
    screen = Object::Make("GamePlayDialog");
    ManagerAudio::BeginScene(*screen);
  }
  void TearDown() override {
    Mixer::Unlisten(listener);
    FreshServices::TearDown();
    Mixer::Reset();
  }
  // In the next second.
  static bool IsHeard() {
    std::vector<engine::Frame> sound(AudioClip::rate);
    Mixer::Mix(sound);
    return std::ranges::any_of(sound, [](auto frame) { return std::abs(frame.left) > 0.001f; });
  }
  static std::string Stored(std::string_view key) { return ManagerLocalData::GetStringData(key); }
};

}  // namespace

TEST_F(Audio, TheFirstStartSwitchesEverythingOnWithoutAReport) {
  EXPECT_EQ(Stored("MUSIC_ON_OFF"), "on");
  EXPECT_EQ(Stored("SOUND_ON_OFF"), "on");
  EXPECT_EQ(ManagerLocalData::GetFloatData("MUSIC_VOLUME", 0), 1);
  EXPECT_FALSE(Milestones::OfLife()->setting_sound);

  EndGuide();
  ManagerAudio::SwitchSounds(false);
  EXPECT_TRUE(Milestones::OfLife()->setting_sound);
  ManagerAudio::SwitchSounds(true);
  EXPECT_EQ(std::ranges::count(diary.lines, "trigger setting_sound"), 1);
  EXPECT_TRUE(ManagerLocalData::GetTableData<AFData>("AF")->setting_sound);
}

TEST_F(Audio, WhoLikesItQuietFindsItQuietTheNextDay) {
  ManagerAudio::SwitchMusic(false);
  ManagerAudio::SwitchSounds(false);
  ManagerAudio::SetSoundVolume(0.4f);
  Start("2026-06-25 08:00:00");
  ManagerAudio::BeginScene(Object::Make("GamePlayDialog"));
  EXPECT_FALSE(ManagerAudio::IsMusicOn());
  ManagerAudio::PlaySound("sound_ButtonDown");
  ManagerAudio::SwitchSounds(true);
  ManagerAudio::PlaySound("sound_ButtonDown");
  EXPECT_EQ(heard, std::vector<std::string>{"sound_ButtonDown 0.4"});
}

TEST_F(Audio, SoundsGiveBackTheirPlaceAndSayWhenTheyAreOver) {
  int ended = 0;
  auto over = [&] { ++ended; };
  ManagerAudio::PlaySound("sound_ButtonDown", 0.3f, false, over);
  ManagerAudio::PlaySound("Assets/AssetBundleGroup/MiniGame/Common/Sound/sigh.ogg", 0, true, over);
  EXPECT_EQ(heard, (std::vector<std::string>{"sound_ButtonDown 0.3", "sigh 1"}));
  World::Pass(8);
  EXPECT_EQ(ended, 1) << "the second one is a loop";
  ManagerAudio::StopSound("sigh");
  World::Pass(0.1);
  EXPECT_EQ(ended, 2);

  ManagerAudio::SwitchSounds(false);
  ManagerAudio::PlaySound("sound_ButtonDown", 0, false, over);
  World::Pass(2);
  EXPECT_EQ(ended, 2);
  EXPECT_EQ(heard.size(), 2u);
}

TEST_F(Audio, MutedSoundsComeBackAndNewOnesAreHeardMeanwhile) {
  ManagerAudio::PlaySound("sigh", 0, true);
  ManagerAudio::MuteSounds(true);
  IsHeard();  // fades
  EXPECT_FALSE(IsHeard());
  ManagerAudio::PlaySound("laserogg", 0, true);
  EXPECT_TRUE(IsHeard());
  ManagerAudio::StopSound("laserogg");
  IsHeard();
  EXPECT_FALSE(IsHeard());
  ManagerAudio::MuteSounds(false);
  EXPECT_TRUE(IsHeard());
}

TEST_F(Audio, MusicFollowsItsSwitchAndEndsWithItsScene) {
  ManagerAudio::SetMusicVolume(0.2f);
  ManagerAudio::PlayMusic("bg");
  ASSERT_EQ(heard, (std::vector<std::string>{"bg 0.2"}));
  EXPECT_TRUE(IsHeard());
  ManagerAudio::SwitchMusic(false);
  IsHeard();  // fades
  EXPECT_FALSE(IsHeard());
  ManagerAudio::SwitchMusic(true);
  EXPECT_TRUE(IsHeard());

  // A scene has one piece at a time.
  ManagerAudio::PlayMusic("home");
  World::Pass(1);
  ManagerAudio::FadeBgm(0, 0.1);
  IsHeard();
  EXPECT_FALSE(IsHeard());
  ManagerAudio::ResumeBgm();
  EXPECT_TRUE(IsHeard());
  screen->Destroy();
  World::Frame(0.01);
  IsHeard();
  EXPECT_FALSE(IsHeard());
}

}  // namespace game

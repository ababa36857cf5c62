#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "assets/Files.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Random.h"
#include "device/Preferences.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

struct PreferencesTest : testing::Test {
  fs::path folder = fs::path(testing::TempDir()) / ("preferences" + std::to_string(getpid()));
  fs::path file = folder / "preferences.json";
  std::vector<std::string> errors;
  int listener = 0;

  void SetUp() override {
    fs::remove_all(folder);
    Preferences::SetFolder(folder);
    listener = Log::Listen([this](LogKind kind, std::string_view line) {
      if (kind == LogKind::Error) errors.emplace_back(line);
    });
  }
  void TearDown() override {
    Log::Unlisten(listener);
    Preferences::SetFolder("");
    fs::remove_all(folder);
  }
  // What is in the file after `change` is what the player finds after a restart.
  void Damage(std::string_view from, std::string_view to) {
    std::string text = *Files::ReadFile(file);
    text.replace(text.find(from), from.size(), to);
    Files::WriteFile(file, text);
    Preferences::Reset();
  }
};

}  // namespace

TEST_F(PreferencesTest, WhatWasSavedIsThereAfterARestart) {
  Preferences::SetInt("SCORE_BEST", -2147483647 - 1);
  Preferences::SetFloat("MUSIC_VOLUME", 0.2f);
  Preferences::SetFloat("whole", 3);
  Preferences::SetText("name \"\n\\", "line\n\"quoted\" 最高");
  Preferences::SetInt("deleted", 1);
  Preferences::Delete("deleted");
  ASSERT_TRUE(Preferences::SaveNow());
  Preferences::SetInt("SCORE_BEST", 7);
  Preferences::Reset();
  EXPECT_EQ(Preferences::GetInt("SCORE_BEST"), -2147483647 - 1);
  EXPECT_EQ(Preferences::GetFloat("MUSIC_VOLUME"), 0.2f);
  EXPECT_EQ(Preferences::GetFloat("whole"), 3);
  EXPECT_EQ(Preferences::GetText("name \"\n\\"), "line\n\"quoted\" 最高");
  EXPECT_FALSE(Preferences::Has("deleted"));
  Preferences::DeleteAll();
  Preferences::SaveNow();
  Preferences::Reset();
  EXPECT_FALSE(Preferences::Has("SCORE_BEST"));
  EXPECT_TRUE(errors.empty());
}

TEST_F(PreferencesTest, AnotherKindOfValueReadsAsMissing) {
  Preferences::SetText("VIBRATE_SWITCH", "on");
  EXPECT_TRUE(Preferences::Has("VIBRATE_SWITCH"));
  EXPECT_EQ(Preferences::GetInt("VIBRATE_SWITCH", 5), 5);
  EXPECT_EQ(Preferences::GetFloat("missing", -1), -1);
}

TEST_F(PreferencesTest, ADamagedValueIsAsItWasOneSaveEarlier) {
  for (auto damage : {"2\x01", "[2", "23", "2, \"d\": 4"}) {
    for (auto [key, value] : {std::pair{"a", 1}, {"b", 11}, {"c", 3}, {"gone", 4}})
      Preferences::SetInt(key, value);
    Preferences::SaveNow();
    Preferences::SetInt("b", 22);
    Preferences::Delete("gone");
    Preferences::SaveNow();
    errors.clear();
    Damage("22", damage);
    EXPECT_EQ(Preferences::GetInt("a") + Preferences::GetInt("c"), 4) << damage;
    EXPECT_EQ(Preferences::GetInt("b"), 11) << damage;
    EXPECT_FALSE(Preferences::Has("gone")) << "it wasn't damaged, it was deleted";
    ASSERT_EQ(errors.size(), 1u) << damage;
    EXPECT_TRUE(errors[0].starts_with(file.string() + ":3: expected")) << errors[0];
  }
}

// The player may go back to an older version, and on again.
TEST_F(PreferencesTest, ValuesOfANewerVersionAreKeptForIt) {
  std::string newer = "{\n\"best\": 99999999999,\n\"map\": {\"isles\":[1,2]},\n\"score\": 5\n}\n";
  Files::WriteFile(file, newer);
  Preferences::Reset();
  EXPECT_EQ(Preferences::GetInt("best", 7), 7);
  Preferences::SetInt("score", 6);
  Preferences::SaveNow();
  newer.replace(newer.find('5'), 1, "6");
  EXPECT_EQ(Json::Parse(*Files::ReadFile(file)), Json::Parse(newer));
  EXPECT_TRUE(errors.empty());
}

TEST_F(PreferencesTest, WhatBelongsTogetherComesBackTogether) {
  for (int save : {1, 2}) {
    for (auto key : {"board", "score", "volume"}) Preferences::SetInt(key, save);
    Preferences::SetText("stars", "{\"days\":[" + std::to_string(save) + "]}");
    Preferences::SaveNow();
  }
  Damage("board", "hoard");  // still a line that can be read
  Preferences::Reunite({"board", "score"});
  EXPECT_EQ(Preferences::GetInt("board"), 1);
  EXPECT_EQ(Preferences::GetInt("score"), 1);
  EXPECT_EQ(Preferences::GetInt("volume"), 2);
  EXPECT_FALSE(Preferences::Has("hoard"));
  Damage("[2]", "[7]");
  EXPECT_EQ(Preferences::GetText("stars"), "{\"days\":[1]}");
}

TEST_F(PreferencesTest, WhatNobodyCanReadIsTakenBack) {
  for (int save : {1, 2}) {
    Preferences::SetInt("board", save);
    if (save == 2) Preferences::SetInt("new", 2);
    Preferences::Save();
    Preferences::SaveNow();
  }
  Preferences::Reset();
  Preferences::Save();  // whatever else is saved at the start
  EXPECT_FALSE(Preferences::TakeBack({"board", "new"}));
  EXPECT_EQ(Preferences::GetInt("board"), 2);
  EXPECT_TRUE(Preferences::TakeBack({"board"}));
  EXPECT_EQ(Preferences::GetInt("board"), 1);
}

TEST_F(PreferencesTest, ADamagedFileIsAnsweredByTheOneBefore) {
  for (int score : {1, 2}) {
    Preferences::SetInt("score", score);
    Preferences::SaveNow();
  }
  fs::resize_file(file, fs::file_size(file) - 2);
  Preferences::Reset();
  EXPECT_EQ(Preferences::GetInt("score"), 1);
  EXPECT_EQ(errors.size(), 1u);
  // A save that is cut short right after must not lose the good one.
  Preferences::Reset();
  EXPECT_EQ(Preferences::GetInt("score"), 1);
  Preferences::SetInt("score", 3);
  Preferences::SaveNow();
  Preferences::Reset();
  EXPECT_EQ(Preferences::GetInt("score"), 3);
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(PreferencesTest, AFullDiskKeepsTheValuesForTheNextSave) {
  Preferences::SetInt("score", 1);
  Preferences::SaveNow();
  Preferences::SetInt("score", 2);
  fs::rename(folder, folder.string() + ".away");
  Files::WriteFile(folder, "a file where the folder should be");
  EXPECT_FALSE(Preferences::SaveNow());
  EXPECT_TRUE(Preferences::IsRefused());
  fs::remove(folder);
  fs::rename(folder.string() + ".away", folder);
  EXPECT_TRUE(Preferences::SaveNow());
  Preferences::Reset();
  EXPECT_EQ(Preferences::GetInt("score"), 2);
}

// The system may end the game at any moment. Each save writes one number under many keys; what is left must
// be whole, and no older than the last save that was reported as done.
TEST_F(PreferencesTest, AKillAtAnyMomentLeavesTheLastSavedState) {
  Random random(11);
  int latest = 0;
  for (int run = 0; run < 60; ++run) {
    int done[2];
    ASSERT_EQ(pipe(done), 0);
    pid_t game = fork();
    if (game == 0) {
      Preferences::Reset();
      for (int number = latest + 1;; ++number) {
        for (int key = 0; key < 50; ++key) Preferences::SetInt("key" + std::to_string(key), number);
        if (!Preferences::SaveNow() || write(done[1], &number, sizeof number) != sizeof number) _exit(1);
      }
    }
    close(done[1]);
    int saved = latest;
    ASSERT_EQ(read(done[0], &saved, sizeof saved), static_cast<ssize_t>(sizeof saved));
    usleep(static_cast<useconds_t>(random.Int(0, 4000)));
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    while (read(done[0], &saved, sizeof saved) > 0) {
    }
    close(done[0]);

    Preferences::Reset();
    latest = Preferences::GetInt("key0");
    ASSERT_GE(latest, saved);
    ASSERT_LE(latest, saved + 1);
    for (int key = 1; key < 50; ++key) ASSERT_EQ(Preferences::GetInt("key" + std::to_string(key)), latest);
  }
  EXPECT_LE(std::distance(fs::directory_iterator(folder), {}), 3) << "the kills leave litter behind";
  EXPECT_TRUE(errors.empty());
}

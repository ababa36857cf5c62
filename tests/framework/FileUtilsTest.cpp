#include <gtest/gtest.h>

#include "PlayerFolder.h"
#include "app/FileUtils.h"
#include "assets/Files.h"
#include "storage/Archive.h"

using namespace engine;
using namespace game;
using OVF::Archive;
namespace fs = std::filesystem;

namespace {

struct Round {
  std::string scene;
  std::vector<int> slides;
  bool operator==(const Round&) const = default;
  Fields(scene, slides)
};

struct FileUtilsTest : testing::Test, PlayerFolder {
  Round round{"GameScene3", {3, -1}};

  std::string Failure(auto call) {
    try {
      call();
    } catch (const std::exception& e) {
      return e.what();
    }
    return "";
  }
  template <class T>
  T Await(Task<T> task) {
    T result;
    Tasks tasks;
    tasks.Start([](Task<T> task, T& result) -> Task<> { result = co_await std::move(task); }(std::move(task),
                                                                                             result));
    return result;
  }
};

}  // namespace

TEST_F(FileUtilsTest, ARoundComesBackAsItWas) {
  FileUtils::Save(round, "a");
  FileUtils::Save(std::optional<Round>(), "none");
  int called = 0;
  FileUtils::SaveAsync(round, "b", folder / "2026_06_24" / "classic", [&] { ++called; });
  FileUtils::SaveAsync(std::optional<Round>(), "none", folder, [&] { ++called; });
  EXPECT_EQ(called, 1);
  EXPECT_EQ(Files::ReadFile(folder / "a"), "{\"scene\":\"GameScene3\",\"slides\":[3,-1]}\n");
  EXPECT_EQ(FileUtils::LoadData<Round>(folder / "a"), round);
  EXPECT_EQ(Await(FileUtils::LoadDataAsync<Round>("2026_06_24/classic/b")), round);
  EXPECT_EQ(Await(FileUtils::LoadDataAsync<Round>("none")), std::nullopt);
}

TEST_F(FileUtilsTest, LinesMayBreakAnywhere) {
  Files::WriteFile(folder / "a", "{\"scene\":\"Game\r\nScene3\",\n\"slides\":[3,\n-1]}\n");
  EXPECT_EQ(FileUtils::LoadData<Round>(folder / "a"), round);
  Files::WriteFile(folder / "a", "{\"scene\":");
  EXPECT_TRUE(
      Failure([&] { FileUtils::LoadData<Round>(folder / "a"); }).starts_with((folder / "a").string() + ": "));
  EXPECT_EQ(Await(FileUtils::LoadDataAsync<Round>("a")), std::nullopt);
}

TEST_F(FileUtilsTest, AFolderTravelsAsAnArchive) {
  fs::path day = folder / "day", zip = folder / "day.zip", back = folder / "some" / "where";
  std::string large(300'000, 'x');
  Files::WriteFile(day / "0", "first");
  Files::WriteFile(day / "more" / "1", large);
  fs::create_directories(day / "empty");
  FileUtils::CompressFile(day, zip);
  EXPECT_LT(fs::file_size(zip), 3000u);
  FileUtils::DeleteFile(day);
  EXPECT_FALSE(FileUtils::IsDirectoryExist(day));
  FileUtils::DecompressFile(zip, back);
  EXPECT_EQ(Files::ReadFile(back / "0"), "first");
  EXPECT_EQ(Files::ReadFile(back / "more" / "1"), large);
  EXPECT_TRUE(FileUtils::IsDirectoryExist(back / "empty"));
  Files::WriteFile(back / "0", "newer");
  EXPECT_NE(Failure([&] { FileUtils::DecompressFile(zip, back); }), "");
  EXPECT_EQ(Files::ReadFile(back / "0"), "newer");

  FileUtils::CompressFile(day = back / "empty", zip);
  EXPECT_TRUE(Archive::Read(zip).empty());
}

TEST_F(FileUtilsTest, NothingIsUnpackedOutsideTheFolder) {
  fs::path target = folder / "target";
  for (std::string name : {"../evil", "/tmp/evil", "a/../../evil", "..\\evil", "C:\\evil", ""}) {
    std::vector<Archive::Entry> entries{{"good", "1"}, {name, "2"}};
    EXPECT_NE(Failure([&] { Archive::Unpack(entries, target, Archive::Existing::Replace); }), "") << name;
    EXPECT_FALSE(fs::exists(target / "good")) << name;
  }
  Archive::Unpack({{"a/..b", "fine"}}, target, Archive::Existing::Replace);
  EXPECT_EQ(Files::ReadFile(target / "a" / "..b"), "fine");
}

TEST_F(FileUtilsTest, APasswordIsAskedFor) {
  Files::WriteFile(folder / "in" / "table.csv", "C\nid\nint\n1\n");
  Archive::Pack(folder / "in", folder / "a.zip", "123456");
  auto read = Archive::ReadBytes(*Files::ReadFile(folder / "a.zip"), "123456");
  ASSERT_EQ(read.size(), 1u);
  EXPECT_EQ(read[0].name, "table.csv");
  EXPECT_EQ(read[0].bytes, "C\nid\nint\n1\n");
  std::string wrong = Failure([&] { Archive::Read(folder / "a.zip", "654321"); });
  EXPECT_TRUE(wrong.starts_with((folder / "a.zip").string() + ": table.csv: ")) << wrong;
  fs::resize_file(folder / "a.zip", 40);
  EXPECT_NE(Failure([&] { Archive::Read(folder / "a.zip", "123456"); }), "");
}

TEST_F(FileUtilsTest, AnArchiveThatFillsTheMemoryIsRefused) {
  Files::WriteFile(folder / "archives.json", "{\"most_megabytes\": 1, \"most_megabytes_on_disk\": 2}");
  Files::Replace("archives", folder / "archives.json");
  Files::WriteFile(folder / "in" / "a", std::string(600'000, ' '));
  Archive::Pack(folder / "in", folder / "a.zip");
  EXPECT_EQ(Archive::Read(folder / "a.zip").size(), 1u);
  Files::WriteFile(folder / "in" / "b", std::string(600'000, ' '));
  Archive::Pack(folder / "in", folder / "b.zip");
  EXPECT_NE(Failure([&] { Archive::Read(folder / "b.zip"); }), "");
  EXPECT_EQ(Failure([&] { Archive::Unpack(folder / "b.zip", folder / "out"); }), "")
      << "the disk has more room";
  Files::WriteFile(folder / "in" / "c", std::string(1'200'000, ' '));
  Archive::Pack(folder / "in", folder / "c.zip");
  EXPECT_NE(Failure([&] { Archive::Unpack(folder / "c.zip", folder / "out"); }), "");
  Files::Reset();
}

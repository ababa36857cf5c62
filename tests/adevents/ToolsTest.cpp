#include "FreshAdEvents.h"
#include "assets/Files.h"
#include "tasks/MainThreadTask.h"

using namespace adevents;

namespace {

struct AdTools : FreshAdEvents {};

}  // namespace

TEST_F(AdTools, AFileIsThereWholeOrNotAtAll) {
  server.answers["/whole"] = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nshell";
  server.answers["/torn"] = "HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nshell";
  Looper looper;
  HttpSender http(looper);
  int done = 0;
  for (const char* name : {"/torn", "/missing", "/whole"}) {
    http.Download(server.Address(name), folder / (name + 1), folder / "part", [&] { ++done; });
    for (int i = 0; i < 100; ++i) Breathe();
  }
  EXPECT_EQ(done, 1);
  EXPECT_EQ(engine::Files::ReadFile(folder / "whole"), "shell");
  EXPECT_FALSE(std::filesystem::exists(folder / "torn") || std::filesystem::exists(folder / "part"));
  std::string failure;
  http.Request({.address = "no address"}, [&](auto& answer) { failure = answer.text; });
  EXPECT_NE(failure, "");
  looper.Stop();
}

TEST_F(AdTools, ARequestMayLookLikeTheBrowsers) {
  Looper looper;
  HttpSender http(looper);
  Settings settings;
  DeviceUtils device(settings, http);
  device.PrepareFields();
  Breathe();
  device.RequestAsBrowser({.address = server.Address("/page")}, [](auto&) {});
  Until([&] { return !server.AllAsked().empty(); });
  std::string asked = server.AllAsked().at(0);
  EXPECT_NE(asked.find("User-Agent: Mozilla/5.0 (Linux; Android 10;"), asked.npos) << asked;
  looper.Stop();
}

TEST_F(AdTools, OthersMayWorkBesideTheLibraryAndOnTheMainThread) {
  engine::Worker::UseThreads(true);
  Restart(24);
  std::atomic<bool> isOnMain = true, isBack = false;
  double asked = engine::Clock::Unscaled();
  AdEvents::Instance().RunOnDatabaseThread([&] {
    isOnMain = game::MainThreadTask::IsMainThread();
    AdEvents::RunOnMainThread([&] { isBack = game::MainThreadTask::IsMainThread(); }, 2);
  });
  Until([&] { return isBack.load(); });
  EXPECT_FALSE(isOnMain);
  EXPECT_GE(engine::Clock::Unscaled() - asked, 2);
}

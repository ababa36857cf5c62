#include "FreshAdEvents.h"
#include "assets/Files.h"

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

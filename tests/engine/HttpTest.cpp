#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "Eventually.h"
#include "device/Http.h"
#include "engine/Server.h"
#include "scene/World.h"

using namespace engine;
using namespace std::string_literals;

namespace {

struct HttpTest : testing::Test {
  Server server;
  std::optional<HttpResponse> answer;

  void SetUp() override {
    std::string large(250'000, 'x');
    server.answers = {
        {"/plain", "HTTP/1.1 200 All right\r\nX-Tide: high\r\nx-tide: low\r\nContent-Length: 5\r\n\r\nshell"},
        {"/moved", "HTTP/1.1 302 Found\r\nLocation: /plain\r\nX-Old: 1\r\nContent-Length: 4\r\n\r\ngone"},
        {"/file", "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n"},
        {"/missing", "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"},
        {"/broken", "HTTP/1.1 206 Partial Content\r\nContent-Length: 300000\r\n\r\n" + large}};
    server.Start();
  }
  void TearDown() override { World::Reset(); }

  int Send(HttpRequest request) {
    return Http::Shared().Send(std::move(request), [this](const HttpResponse& response) {
      EXPECT_FALSE(answer) << "told twice";
      answer = response;
    });
  }
  HttpResponse Ask(HttpRequest request) {
    answer.reset();
    Send(std::move(request));
    EXPECT_TRUE(Eventually([&] { return answer.has_value(); }));
    return answer.value_or(HttpResponse());
  }
};

}  // namespace

TEST_F(HttpTest, BringsTheAnswer) {
  auto plain =
      Ask({.address = server.Address("/plain"), .headers = {{"If-None-Match", "\"1\""}, {"X-Empty", ""}}});
  EXPECT_EQ(plain.status, 200);
  EXPECT_EQ(plain.reason, "All right");
  EXPECT_EQ(plain.body, "shell");
  EXPECT_EQ(plain.Header("X-TIDE"), "high");
  EXPECT_TRUE(plain.IsSuccess());
  EXPECT_NE(server.Asked().find("If-None-Match: \"1\"\r\nX-Empty:\r\n"), std::string::npos) << server.Asked();

  auto moved = Ask({.address = server.Address("/moved")});
  EXPECT_EQ(moved.body, "shell");
  EXPECT_EQ(moved.Header("X-Old"), "");
  auto astray = Ask({.address = server.Address("/moved"), .body = "events"});
  EXPECT_FALSE(astray.IsSuccess()) << "nobody has taken them";
  EXPECT_TRUE(server.Asked().starts_with("POST /moved"));
  auto missing = Ask({.address = server.Address("/missing")});
  EXPECT_EQ(missing.end, HttpResponse::End::Answered);
  EXPECT_FALSE(missing.IsSuccess());
}

TEST_F(HttpTest, PostsFormsAndFiles) {
  std::string form = HttpRequest::Form({{"name", "a b&c=ü"}, {"score", "12"}});
  EXPECT_EQ(form, "name=a+b%26c%3D%C3%BC&score=12");
  Ask({.address = server.Address("/plain"), .body = form});
  EXPECT_TRUE(server.Asked().starts_with("POST /plain"));
  EXPECT_TRUE(server.Asked().ends_with("\r\n\r\n" + form));
  Ask({.address = server.Address("/plain"),
       .parts = {{.name = "id", .value = "7"}, {.name = "file", .value = "PK\0\1"s, .fileName = "day.zip"}}});
  EXPECT_NE(server.Asked().find("name=\"file\"; filename=\"day.zip\""), std::string::npos);
  EXPECT_NE(server.Asked().find("\r\n\r\nPK\0\1\r\n"s), std::string::npos);
}

TEST_F(HttpTest, HandsOverEveryByteBeforeItTellsOfABrokenConnection) {
  std::string got;
  int64_t done = 0, all = 0;
  auto broken = Ask({.address = server.Address("/broken"),
                     .onBytes =
                         [&](const HttpResponse& soFar, std::string_view bytes) {
                           EXPECT_EQ(soFar.status, 206);
                           EXPECT_FALSE(answer);
                           EXPECT_LE(bytes.size(), 102'400u);
                           got += bytes;
                         },
                     .onProgress = [&](int64_t a, int64_t b) { done = a, all = b; }});
  EXPECT_EQ(got, std::string(250'000, 'x'));
  EXPECT_EQ(done, 250'000);
  EXPECT_EQ(all, 300'000);
  EXPECT_EQ(broken.end, HttpResponse::End::Failed);
  EXPECT_NE(broken.error, "");
  EXPECT_EQ(broken.body, "");
}

TEST_F(HttpTest, NothingIsToldAfterAnAbort) {
  std::atomic<int> number = 0, pieces = 0;
  number = Send({.address = server.Address("/broken"), .onBytes = [&](const HttpResponse&, std::string_view) {
                   while (number == 0) std::this_thread::yield();
                   ++pieces;
                   Http::Shared().Abort(number);
                 }});
  Ask({.address = server.Address("/plain")});
  EXPECT_EQ(pieces, 1);
  EXPECT_EQ(answer->body, "shell") << "only the second request is answered";
}

TEST_F(HttpTest, AFailureInTheGameEndsOnlyThatRequest) {
  auto failed =
      Ask({.address = server.Address("/broken"), .onBytes = [](const HttpResponse&, std::string_view) {
             throw std::runtime_error("the disk is full");
           }});
  EXPECT_EQ(failed.end, HttpResponse::End::Failed);
  EXPECT_EQ(failed.error, "the disk is full");
  Http::Shared().Send({.address = server.Address("/plain")},
                      [](const HttpResponse&) { throw std::runtime_error("no"); });
  EXPECT_TRUE(Ask({.address = server.Address("/plain")}).IsSuccess());
}

TEST_F(HttpTest, WhoTakesTheBytesNeedsNoFrames) {
  std::atomic<int64_t> got = 0;
  std::atomic<bool> hasEnded = false;
  Http::Shared().Send({.address = server.Address("/broken"),
                       .onBytes = [&](auto&, std::string_view bytes) { got += std::ssize(bytes); },
                       .onEnd = [&](HttpResponse&) { hasEnded = true; }},
                      [](const HttpResponse&) {});
  while (!hasEnded) std::this_thread::yield();
  EXPECT_EQ(got, 250'000);
}

TEST_F(HttpTest, AnEndlessAnswerIsRefused) {
  auto endless = Ask({.address = server.Address("/broken"), .longestBody = 100'000});
  EXPECT_EQ(endless.end, HttpResponse::End::Failed);
  EXPECT_LE(endless.body.size(), 100'000u);
}

TEST_F(HttpTest, SaysWhyThereIsNoAnswer) {
  EXPECT_EQ(Ask({.address = server.Address("/never"), .totalSeconds = 0.1}).end,
            HttpResponse::End::NotInTime);
  EXPECT_EQ(Ask({.address = server.Address("/never"), .totalSeconds = 0, .silentSeconds = 1}).end,
            HttpResponse::End::NotInTime);
  for (auto& address :
       std::vector<std::string>{"http://127.0.0.1:1/", "file:///etc/hostname", "", server.Address("/file")}) {
    auto failed = Ask({.address = address});
    EXPECT_EQ(failed.end, HttpResponse::End::Failed) << address;
    EXPECT_EQ(failed.body, "") << address;
  }
}

TEST_F(HttpTest, ATaskWaitsForItsAnswerAndTakesTheRequestWithIt) {
  Tasks tasks;
  std::string body;
  auto fetch = [](std::string address, std::string& body) -> Task<> {
    body = (co_await Http::Fetch({.address = address})).body;
  };
  tasks.Start(fetch(server.Address("/plain"), body));
  EXPECT_TRUE(Eventually([&] { return !body.empty(); }));
  tasks.Start(fetch(server.Address("/plain"), body = ""));
  tasks.StopAll();
  Ask({.address = server.Address("/plain")});
  EXPECT_EQ(body, "");
}

TEST_F(HttpTest, AWorkerMayWaitForIt) {
  HttpResponse response;
  std::thread([&] { response = Http::Wait({.address = server.Address("/plain")}); }).join();
  EXPECT_EQ(response.body, "shell");
}

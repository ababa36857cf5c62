#pragma once
#include <chrono>
#include <functional>
#include <string>
#include <thread>

#include "PlayerFolder.h"
#include "adevents/AdEvents.h"
#include "base/Clock.h"
#include "base/DateTime.h"
#include "engine/Server.h"
#include "framework/FreshGame.h"

// The library with a collection server of its own, on a clock that moves with the frames.
struct FreshAdEvents : FreshGame, PlayerFolder {
  const std::string path = "/api/v1/g_event?gdpr=0";
  Server server;
  size_t seen = 0;

  void SetUp() override {
    engine::Worker::UseThreads(false);
    Answer("200 OK");
    server.Start();
    Restart(24);
  }
  void TearDown() override {
    FreshGame::TearDown();
    engine::Worker::UseThreads(true);
  }
  void Answer(std::string_view status) {
    server.answers[path] = fmt::format("HTTP/1.1 {}\r\nContent-Length: 0\r\n\r\n", status);
  }
  void Restart(int dayOfJune) {
    game::Resets::Run();
    engine::Clock::SetLocal(engine::DateTime(2026, 6, dayOfJune, 8));
  }
  adevents::AdEvents::Start Here() { return {.configuration = {.server = server.Address("")}}; }

  // What has arrived since the last question, when that many have or nothing more comes.
  std::vector<adevents::GEvent> Sent(size_t count) {
    auto last = std::chrono::steady_clock::now() + std::chrono::seconds(count > 0 ? 5 : 0);
    while (server.AllAsked().size() < seen + count && std::chrono::steady_clock::now() < last) Breathe();
    for (int i = 0; i < 20; ++i) Breathe();  // answers are on their way, or one event too many
    std::vector<adevents::GEvent> events;
    for (auto all = server.AllAsked(); seen < all.size(); ++seen)
      events.push_back(adevents::Deserialize(all[seen].substr(all[seen].find("\r\n\r\n") + 4)));
    return events;
  }
  size_t Stored(const std::string& day = "2026-06-24") {
    adevents::EventLog log;
    adevents::EventStore store(log);
    store.Open(folder / "adeventinfos.db", day);
    return store.ReadCurrentDayEvent(1000).size();
  }
  static void Breathe(double seconds = 0.0001) {
    Frame(seconds);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // How many seconds pass in the game until then. The server answers in its own time, so it may be more.
  static double Until(const std::function<bool()>& isSo, double frame = 0.05) {
    double start = engine::Clock::Unscaled();
    for (int i = 0; i < 5000 && !isSo(); ++i) Breathe(frame);
    EXPECT_TRUE(isSo());
    return engine::Clock::Unscaled() - start;
  }
};

#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "adevents/Settings.h"
#include "adevents/records/GEvent.h"
#include "adevents/upload/EventStore.h"
#include "adevents/upload/HttpSender.h"

namespace adevents {

// Brings events to the collection server. One that it doesn't take is sent again after 5 and after 10
// seconds, and waits in the store from then on for the game's next start. The library's thread only.
class Uploader {
 public:
  Uploader(const Settings& settings, Looper& serial, HttpSender& http, EventStore& store)
      : _settings(settings), _serial(serial), _http(http), _store(store) {}

  void UploadEvent(GEvent event);
  // The game ends: what the server hasn't taken at once needn't wait here for another try.
  void KeepRefused();
  // The day's newest, a few at a time; those of earlier days are dropped.
  void UploadAllDatabaseEvent();

  static constexpr int mostAtOnce = 100;  // whatever comes on top goes to the store right away

 private:
  // On its way to the server.
  struct Letter {
    int64_t row = -1;  // in the store, when it comes from there
    GEvent event;      // when it doesn't
    std::string bytes;
    int failures = 0;
  };
  std::string Address() const;  // "" when nothing is to be sent
  void Try(const std::shared_ptr<Letter>& letter);
  void NoteRefused(const std::shared_ptr<Letter>& letter);
  int64_t Keep(GEvent event) { return _store.Insert(Marked(event, true)); }
  static std::string Marked(GEvent& event, bool isFromStore);

  const Settings& _settings;
  Looper& _serial;
  HttpSender& _http;
  EventStore& _store;
  int _underWay = 0;
  std::vector<std::weak_ptr<Letter>> _refused;  // at least once; some may have arrived since
};

}  // namespace adevents

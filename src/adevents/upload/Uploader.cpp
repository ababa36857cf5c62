#include "adevents/upload/Uploader.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace adevents {

namespace {

constexpr int mostAttempts = 3;
constexpr int64_t pauseMillis = 5000;  // after the first failure; a longer one after each other
constexpr int mostStored = 200;        // sent again in one go
constexpr size_t sliceSize = 5;
constexpr int64_t slicePauseMillis = 5000;

}  // namespace

// The mark tells the server which events come late.
std::string Uploader::Marked(GEvent& event, bool isFromStore) {
  event.Meta().extra.Set("IsDbData", isFromStore ? "true" : "false");
  return Serialize(event);
}

std::string Uploader::Address() const {
  Configuration configuration = _settings.configuration.Get();
  std::string& server = _settings.isTest ? configuration.testServer : configuration.server;
  return server.empty() ? "" : server + "/api/v1/g_event?gdpr=0";
}

void Uploader::UploadEvent(GEvent event) {
  if (Address().empty()) return _settings.log.D(event.eventName + " isn't sent: there is no server");
  if (_underWay >= mostAtOnce) {
    Keep(std::move(event));
    return;
  }
  auto letter = std::make_shared<Letter>();
  letter->bytes = Marked(event, false);
  letter->event = std::move(event);
  ++_underWay;
  Try(letter);
}

void Uploader::Try(const std::shared_ptr<Letter>& letter) {
  if (letter->failures == mostAttempts) {
    --_underWay;
    if (letter->row < 0) Keep(std::move(letter->event));
    return;
  }
  _http.Request({.address = Address(), .body = letter->bytes},
                [this, letter](const HttpSender::Answer& answer) {
                  if (answer.status != 200) {
                    if (letter->failures++ == 0) NoteRefused(letter);
                    return _serial.Post([this, letter] { Try(letter); }, pauseMillis * letter->failures);
                  }
                  --_underWay;
                  if (letter->row >= 0) _store.Delete(letter->row);
                });
}

void Uploader::NoteRefused(const std::shared_ptr<Letter>& letter) {
  std::erase_if(_refused, [](auto& letter) { return letter.expired(); });
  _refused.push_back(letter);
}

void Uploader::KeepRefused() {
  for (auto& refused : std::exchange(_refused, {}))
    if (auto letter = refused.lock(); letter && letter->row < 0) letter->row = Keep(std::move(letter->event));
}

void Uploader::UploadAllDatabaseEvent() {
  if (!Address().empty()) {
    auto rows = std::make_shared<std::vector<EventStore::Row>>(_store.ReadCurrentDayEvent(mostStored));
    for (size_t start = 0; start < rows->size(); start += sliceSize) {
      auto send = [this, rows, start] {
        for (size_t i = start; i < std::min(start + sliceSize, rows->size()); ++i) {
          ++_underWay;
          Try(std::make_shared<Letter>(Letter{.row = (*rows)[i].id, .bytes = std::move((*rows)[i].data)}));
        }
      };
      _serial.Post(send, static_cast<int64_t>(start / sliceSize) * slicePauseMillis);
    }
  }
  _store.DeletePreDayEvent();
}

}  // namespace adevents

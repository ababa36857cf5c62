#include "adevents/upload/EventStore.h"

#include <fmt/format.h>

#include <stdexcept>
#include <utility>

#include "base/Failure.h"

namespace adevents {

bool EventStore::Try(const std::function<void()>& work) const {
  try {
    work();
    return true;
  } catch (...) {
    _log.E("event store: " + engine::FailureText());
    return false;
  }
}

std::string EventStore::FileName(const std::string& databaseName) {
  return databaseName.empty() ? "event_caches_infos.db" : databaseName + ".db";
}

void EventStore::Open(const std::filesystem::path& file, std::string day) {
  _eventDay = std::move(day);
  Try([&] {
    auto database = std::make_unique<SQLite>(file);
    database->CreateTable(
        "EventInfoTable",
        {{"EventId", "INTEGER PRIMARY KEY AUTOINCREMENT"}, {"EventDay", "TEXT"}, {"EventData", "BLOB"}});
    _database = std::move(database);
  });
}

SQLite& EventStore::Database() {
  if (!_database) throw std::runtime_error("it isn't open");
  return *_database;
}

int64_t EventStore::Insert(std::string_view data) {
  bool isKept = Try([&] {
    Database()
        .Prepare("INSERT INTO EventInfoTable(EventDay, EventData) VALUES(?, ?)")
        .With(_eventDay)
        .WithBytes(data)
        .Run();
  });
  return isKept ? _database->LastRow() : -1;
}

void EventStore::Delete(int64_t id) {
  Try([&] { Database().Prepare("DELETE FROM EventInfoTable WHERE EventId = ?").With(id).Run(); });
}

std::vector<EventStore::Row> EventStore::Read(std::string_view which,
                                              const std::function<void(SQLite::Statement&)>& bind) {
  std::vector<Row> rows;
  Try([&] {
    auto read =
        Database().Prepare(fmt::format("SELECT EventId, EventDay, EventData FROM EventInfoTable {}", which));
    bind(read);
    while (read.Next()) rows.push_back({read.Number(0), read.Text(1), read.Text(2)});
  });
  return rows;
}

std::vector<EventStore::Row> EventStore::ReadCurrentDayEvent(int most) {
  return Read("WHERE EventDay = ? ORDER BY EventId DESC LIMIT ?",
              [&](SQLite::Statement& read) { read.With(_eventDay).With(int64_t{most}); });
}
std::vector<EventStore::Row> EventStore::ReadAll() {
  return Read("ORDER BY EventId", [](SQLite::Statement&) {});
}

void EventStore::DeletePreDayEvent() {
  Try([&] {
    Database().Prepare("DELETE FROM EventInfoTable WHERE EventDay IS NOT ?").With(_eventDay).Run();
  });
}

}  // namespace adevents

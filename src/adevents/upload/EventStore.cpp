#include "adevents/upload/EventStore.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "base/Failure.h"
#include "base/Strings.h"

namespace adevents {

namespace {

constexpr std::pair<std::string_view, std::string_view> columns[] = {
    {"EventId", "INTEGER PRIMARY KEY AUTOINCREMENT"}, {"EventDay", "TEXT"}, {"EventData", "BLOB"}};

}  // namespace

// One statement, with its values in the order of their question marks. Each is a transaction of its own.
class EventStore::Statement {
 public:
  Statement(sqlite3* database, std::string_view text) : _database(database) {
    if (!database) throw std::runtime_error("the store isn't open");
    Check(sqlite3_prepare_v2(database, text.data(), static_cast<int>(text.size()), &_statement, nullptr));
  }
  ~Statement() { sqlite3_finalize(_statement); }
  Statement(const Statement&) = delete;

  Statement& With(int64_t number) {
    Check(sqlite3_bind_int64(_statement, ++_bound, number));
    return *this;
  }
  Statement& With(const std::string& text) {
    Check(sqlite3_bind_text(_statement, ++_bound, text.data(), static_cast<int>(text.size()),
                            SQLITE_TRANSIENT));
    return *this;
  }
  Statement& WithBytes(std::string_view bytes) {
    Check(sqlite3_bind_blob(_statement, ++_bound, bytes.data(), static_cast<int>(bytes.size()),
                            SQLITE_TRANSIENT));
    return *this;
  }

  bool Next() {  // false after the last row
    int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) Check(result);
    return result == SQLITE_ROW;
  }
  void Run() {
    while (Next()) {
    }
  }
  int64_t Number(int column) const { return sqlite3_column_int64(_statement, column); }
  std::string Text(int column) const {
    auto bytes = static_cast<const char*>(sqlite3_column_blob(_statement, column));
    return bytes ? std::string(bytes, static_cast<size_t>(sqlite3_column_bytes(_statement, column))) : "";
  }

 private:
  void Check(int result) const {
    if (result != SQLITE_OK) throw std::runtime_error(sqlite3_errmsg(_database));
  }
  sqlite3* _database;
  sqlite3_stmt* _statement = nullptr;
  int _bound = 0;
};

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
  bool isOpen = Try([&] {
    sqlite3* opened = nullptr;
    int result = sqlite3_open(file.c_str(), &opened);
    _database.reset(opened, &sqlite3_close);
    if (result != SQLITE_OK) throw std::runtime_error(sqlite3_errmsg(opened));
    // A kill costs nothing, a power cut at most the last events; and thousands are kept in a moment.
    for (auto setting : {"temp_store = 1", "journal_mode = wal", "synchronous = normal"})
      Statement(opened, fmt::format("PRAGMA {}", setting)).Run();
    std::vector<std::string> declared;
    for (auto& [name, type] : columns) declared.push_back(fmt::format("{} {}", name, type));
    Statement(opened,
              fmt::format("CREATE TABLE IF NOT EXISTS EventInfoTable( {} )", fmt::join(declared, ", ")))
        .Run();
    AddMissingColumns();
  });
  if (!isOpen) _database.reset();
}

void EventStore::AddMissingColumns() {
  std::vector<std::string> present;
  Statement table(_database.get(), "PRAGMA table_info(\"EventInfoTable\")");
  while (table.Next()) present.push_back(table.Text(1));
  for (auto& [name, type] : columns) {
    auto isThis = [&](const std::string& other) { return engine::SameIgnoringCase(name, other); };
    if (std::ranges::none_of(present, isThis))
      Statement(_database.get(), fmt::format("ALTER TABLE \"EventInfoTable\" ADD COLUMN {} {}", name, type))
          .Run();
  }
}

int64_t EventStore::Insert(std::string_view data) {
  bool isKept = Try([&] {
    Statement(_database.get(), "INSERT INTO EventInfoTable(EventId, EventDay, EventData) VALUES(NULL, ?, ?)")
        .With(_eventDay)
        .WithBytes(data)
        .Run();
  });
  return isKept ? sqlite3_last_insert_rowid(_database.get()) : -1;
}

void EventStore::Delete(int64_t id) {
  Try([&] { Statement(_database.get(), "DELETE FROM EventInfoTable WHERE EventId = ?").With(id).Run(); });
}

std::vector<EventStore::Row> EventStore::ReadCurrentDayEvent(int most) {
  std::vector<Row> rows;
  Try([&] {
    Statement read(_database.get(),
                   "SELECT EventId, EventDay, EventData FROM EventInfoTable WHERE EventDay = ? "
                   "ORDER BY EventId DESC LIMIT ?");
    read.With(_eventDay).With(most);
    while (read.Next()) rows.push_back({read.Number(0), read.Text(1), read.Text(2)});
  });
  return rows;
}

void EventStore::DeletePreDayEvent() {
  Try([&] {
    Statement(_database.get(), "DELETE FROM EventInfoTable WHERE EventDay IS NOT ?").With(_eventDay).Run();
  });
}

}  // namespace adevents

#include "adevents/upload/SQLite.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <sqlite3.h>

#include <algorithm>
#include <stdexcept>

#include "base/Strings.h"

namespace adevents {

SQLite::Statement::Statement(sqlite3* database, std::string_view text) : _database(database) {
  Check(sqlite3_prepare_v2(database, text.data(), static_cast<int>(text.size()), &_statement, nullptr));
}
SQLite::Statement::~Statement() { sqlite3_finalize(_statement); }

void SQLite::Statement::Check(int result) const {
  if (result != SQLITE_OK) throw std::runtime_error(sqlite3_errmsg(_database));
}

SQLite::Statement& SQLite::Statement::With(int64_t number) {
  Check(sqlite3_bind_int64(_statement, ++_bound, number));
  return *this;
}
SQLite::Statement& SQLite::Statement::With(double number) {
  Check(sqlite3_bind_double(_statement, ++_bound, number));
  return *this;
}
SQLite::Statement& SQLite::Statement::With(std::string_view text) {
  Check(sqlite3_bind_text64(_statement, ++_bound, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8));
  return *this;
}
SQLite::Statement& SQLite::Statement::WithBytes(std::string_view bytes) {
  Check(sqlite3_bind_blob64(_statement, ++_bound, bytes.data(), bytes.size(), SQLITE_TRANSIENT));
  return *this;
}
SQLite::Statement& SQLite::Statement::WithNothing() {
  Check(sqlite3_bind_null(_statement, ++_bound));
  return *this;
}

bool SQLite::Statement::Next() {
  int result = sqlite3_step(_statement);
  if (result != SQLITE_ROW && result != SQLITE_DONE) Check(result);
  return result == SQLITE_ROW;
}
int SQLite::Statement::Run() {
  while (Next()) {
  }
  return sqlite3_changes(_database);
}

int64_t SQLite::Statement::Number(int column) const { return sqlite3_column_int64(_statement, column); }
double SQLite::Statement::Fraction(int column) const { return sqlite3_column_double(_statement, column); }
std::string SQLite::Statement::Text(int column) const {
  auto bytes = static_cast<const char*>(sqlite3_column_blob(_statement, column));
  return bytes ? std::string(bytes, static_cast<size_t>(sqlite3_column_bytes(_statement, column))) : "";
}

SQLite::SQLite(const std::filesystem::path& file) : _database(nullptr, &sqlite3_close) {
  sqlite3* opened = nullptr;
  int result = sqlite3_open(file.c_str(), &opened);
  _database.reset(opened);
  if (result != SQLITE_OK) throw std::runtime_error(sqlite3_errmsg(opened));
  // A kill costs nothing, a power cut at most the latest rows; and thousands are written in a moment.
  for (auto setting : {"temp_store = 1", "journal_mode = wal", "synchronous = normal"})
    Prepare(fmt::format("PRAGMA {}", setting)).Run();
}

void SQLite::CreateTable(std::string_view name, const Columns& columns) {
  std::vector<std::string> declared, present;
  for (auto& [column, type] : columns) declared.push_back(fmt::format("\"{}\" {}", column, type));
  Prepare(fmt::format("CREATE TABLE IF NOT EXISTS \"{}\"( {} )", name, fmt::join(declared, ", "))).Run();

  for (Statement table = Prepare(fmt::format("PRAGMA table_info(\"{}\")", name)); table.Next();)
    present.push_back(table.Text(1));
  for (size_t i = 0; i < columns.size(); ++i) {
    auto isThis = [&](const std::string& other) { return engine::SameIgnoringCase(columns[i].first, other); };
    if (std::ranges::none_of(present, isThis))
      Prepare(fmt::format("ALTER TABLE \"{}\" ADD COLUMN {}", name, declared[i])).Run();
  }
}

void SQLite::InTransaction(const std::function<void()>& work) {
  Prepare("BEGIN").Run();
  try {
    work();
    Prepare("COMMIT").Run();
  } catch (...) {
    sqlite3_exec(_database.get(), "ROLLBACK", nullptr, nullptr, nullptr);  // the first failure counts
    throw;
  }
}

int64_t SQLite::LastRow() const { return sqlite3_last_insert_rowid(_database.get()); }

}  // namespace adevents

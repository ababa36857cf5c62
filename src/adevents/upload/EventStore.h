#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "adevents/Settings.h"
#include "adevents/upload/SQLite.h"

namespace adevents {

// Events that no server took wait here, in a small database beside the player's files, until the game starts
// again on the same day. All failures are told in the log alone: no event is worth more. The library's thread
// only.
class EventStore {
 public:
  struct Row {
    int64_t id;
    std::string day, data;  // the event as it goes out
  };

  explicit EventStore(const EventLog& log) : _log(log) {}
  static std::string FileName(const std::string& databaseName);
  // Until then, and when the file can't be opened, nothing is kept. Rows written after midnight still belong
  // to the day on which the store was opened.
  void Open(const std::filesystem::path& file, std::string day);

  int64_t Insert(std::string_view data);  // its number, or -1
  void Delete(int64_t id);
  std::vector<Row> ReadCurrentDayEvent(int most);  // the newest first
  std::vector<Row> ReadAll();                      // of all days, the oldest first
  void DeletePreDayEvent();

 private:
  SQLite& Database();
  std::vector<Row> Read(std::string_view which, const std::function<void(SQLite::Statement&)>& bind);
  bool Try(const std::function<void()>& work) const;

  const EventLog& _log;
  std::unique_ptr<SQLite> _database;
  std::string _eventDay;
};

}  // namespace adevents

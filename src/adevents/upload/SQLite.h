#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace adevents {

// A database in one file. Whatever it refuses throws std::runtime_error in its own words.
class SQLite {
 public:
  // One statement, with its values in the order of their question marks.
  class Statement {
   public:
    Statement(sqlite3* database, std::string_view text);
    ~Statement();
    Statement(const Statement&) = delete;

    Statement& With(int64_t number);
    Statement& With(double number);
    Statement& With(std::string_view text);
    Statement& WithBytes(std::string_view bytes);
    Statement& WithNothing();

    bool Next();  // to the first row or the next one; false when there is none
    int Run();    // to the end: how many rows were changed
    int64_t Number(int column) const;
    double Fraction(int column) const;
    std::string Text(int column) const;  // or bytes

   private:
    void Check(int result) const;
    sqlite3* _database;
    sqlite3_stmt* _statement = nullptr;
    int _bound = 0;
  };
  using Columns = std::vector<std::pair<std::string, std::string>>;  // names and declared types

  explicit SQLite(const std::filesystem::path& file);
  Statement Prepare(std::string_view text) { return {_database.get(), text}; }
  // A table that is there already gets the columns that it lacks, and keeps all others.
  void CreateTable(std::string_view name, const Columns& columns);
  void InTransaction(const std::function<void()>& work);  // all of it or nothing
  int64_t LastRow() const;                                // the number of the one inserted last

 private:
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> _database;
};

}  // namespace adevents

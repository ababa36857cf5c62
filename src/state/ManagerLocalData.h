#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "base/Fields.h"

namespace game {

// The game's memory: switches, counters and whole records that are still there tomorrow. Every answer comes
// from the store and every change goes there at once, but only SaveData makes changes last through a kill. So
// a round's score and its board, set at different moments, are saved together.
//
// Other modes must not overwrite the main game's progress. While a mini game is played SetIntData is silently
// dropped; SetTableData also in the guide, in a daily-challenge level and on the journey. All other setters
// always write.
//
// A key stands beside the one value that it names. Players' phones hold the keys, so they never change, odd
// spellings included.
class ManagerLocalData {
 public:
  static bool HaveData(std::string_view key);
  static int GetIntData(std::string_view key, int otherwise = 0);
  static float GetFloatData(std::string_view key, float otherwise);
  static std::string GetStringData(std::string_view key, std::string_view otherwise = "");

  static void SetIntData(std::string_view key, int value);
  static void SetInt(std::string_view key, int value);
  static void SetFloatData(std::string_view key, float value);
  static void SetStringData(std::string_view key, std::string_view value);

  // A record, list or map, kept as JSON. None when there is nothing or it can't be read; the damage is told
  // in the log and stays in the store until somebody writes a new one.
  template <class T>
  static std::optional<T> GetTableData(std::string_view key);
  template <class T>
  static void SetTable(std::string_view key, const T& table) {
    SetStringData(key, engine::ToJson(table).Text());
  }
  template <class T>
  static void SetTableData(std::string_view key, const T& table) {
    if (!AreTablesGuarded()) SetTable(key, table);
  }

  static void ClearData(std::string_view key);
  static void DeleteAll();
  static void SaveData();     // soon, while the game goes on
  static bool SaveDataNow();  // waits for the disk; false when it refuses

 private:
  static bool AreTablesGuarded();
  static std::optional<engine::Json> ReadTable(std::string_view key, bool asObject);
};

template <class T>
std::optional<T> ManagerLocalData::GetTableData(std::string_view key) {
  // What an empty T looks like in JSON tells a list from a record.
  std::optional<engine::Json> json = ReadTable(key, engine::ToJson(T{}).IsObject());
  if (!json) return std::nullopt;
  return engine::FromJson<T>(*json);
}

}  // namespace game

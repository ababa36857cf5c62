#include "state/store/OldStore.h"

#include <sqlite3.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "app/Tools.h"
#include "base/Base64.h"
#include "device/Preferences.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/globals/BoardLayout.h"
#include "state/neighbours/HostFacts.h"
#include "state/records/GuideData.h"

namespace game {

namespace {

using Rows = std::vector<std::pair<std::string, std::string>>;

enum class Kind { Text, Fraction, Number, Board };
struct Taken {
  std::string_view oldKey, newKey;
  Kind kind;
};
constexpr std::string_view oldBest = "TAVRIN_PLAY_SCORE_BEST";
constexpr Taken takenOver[] = {
    {"TAVRIN_PLAY_ES", "GAME_STATUS", Kind::Text},
    {"TAVRIN_PLAY_AF", "AF", Kind::Text},
    {"TAVRIN_PLAY_NEW_BEST_STATUS", "NEW_BEST_STATUS", Kind::Text},
    {"TAVRIN_PLAY_RATE", "RATE", Kind::Text},
    {"TAVRIN_PLAY_LOGIN", "LOGIN", Kind::Text},
    {"TAVRIN_PLAY_GUIDE", "GUIDE", Kind::Text},
    {"TAVRIN_PLAY_MUSIC_ON_OFF", "MUSIC_ON_OFF", Kind::Text},
    {"TAVRIN_PLAY_SOUND_ON_OFF", "SOUND_ON_OFF", Kind::Text},
    {"AF_PLAY_ROUND", "AF_PLAY_ROUND", Kind::Text},
    {"AF_ROUND_OVER_SCORE", "AF_ROUND_OVER_SCORE", Kind::Text},
    {"AF_PLAY_DAY", "AF_PLAY_DAY", Kind::Text},
    {"TAVRIN_PLAY_MUSIC_VOLUME", "MUSIC_VOLUME", Kind::Fraction},
    {"TAVRIN_PLAY_SOUND_VOLUME", "SOUND_VOLUME", Kind::Fraction},
    {"TAVRIN_PLAY_SCORE_CUR", "SCORE_CUR", Kind::Number},
    {oldBest, "SCORE_BEST", Kind::Number},
    {"TAVRIN_PLAY_TOTAL_SCORE", "TOTAL_SCORE", Kind::Number},
    {"TAVRIN_PLAY_TOTAL_ROUND", "TOTAL_ROUND", Kind::Number},
    {"TAVRIN_PLAY_NO_NEW_BEST_ROUND", "NO_NEW_BEST_ROUND", Kind::Number},
    {"TAVRIN_PLAY_ICE_TIP_GUIDE", "ICE_TIP_GUIDE", Kind::Number},
    {"TAVRIN_PLAY_BLOCKS_DATA", "BLOCKS_DATA", Kind::Board},
};

struct Place {
  std::string_view phone;
  std::filesystem::path file;
};
std::vector<Place> Places() {
  std::vector<Place> places;
  if (const char* onDesk = std::getenv("TIDELINE_OLD_STORE")) places.push_back({"Editor平台", onDesk});
  std::string app = HostFacts::Get().AppIdentifier();
  if (!app.empty()) places.push_back({"Android平台", "/data/user/0/" + app + "/databases/tvq.sqlite"});
  if (!engine::Preferences::Folder().empty())
    places.push_back({"iOS平台", engine::Preferences::Folder() / "tvq.sqlite"});
  return places;
}

[[noreturn]] void Fail(sqlite3* database) {
  throw std::runtime_error(fmt::format("tvq.sqlite: {}", sqlite3_errmsg(database)));
}

Rows ReadRows(const std::filesystem::path& file) {
  // A version that was killed while it wrote has left a journal, which only a writer may play back.
  sqlite3* opened = nullptr;
  int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE, nullptr);
  std::unique_ptr<sqlite3, decltype(&sqlite3_close)> database(opened, &sqlite3_close);
  if (result != SQLITE_OK) Fail(opened);

  sqlite3_stmt* prepared = nullptr;
  if (sqlite3_prepare_v2(opened, "SELECT key,value FROM data", -1, &prepared, nullptr) != SQLITE_OK)
    Fail(opened);
  std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> query(prepared, &sqlite3_finalize);
  auto column = [&](int place) {
    auto text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, place));
    return text ? std::string(text, static_cast<size_t>(sqlite3_column_bytes(prepared, place)))
                : std::string();
  };
  Rows rows;
  while ((result = sqlite3_step(prepared)) == SQLITE_ROW) rows.emplace_back(column(0), column(1));
  if (result != SQLITE_DONE) Fail(opened);
  return rows;
}

std::string Decode(std::string value) {
  std::ranges::replace(value, '.', '=');
  if (auto text = engine::FromBase64(value)) return *text;
  throw std::runtime_error(fmt::format("tvq.sqlite: expected Base64, found \"{}\"", value));
}

// Empty cells were null once, and the board had no fixed size.
std::vector<std::array<int, 6>> ReadBoard(std::string text) {
  constexpr std::string_view null = "null", nothing = "[0, 0, 0, 0, 0, 0]";
  for (size_t at = text.find(null); at != std::string::npos; at = text.find(null, at + nothing.size()))
    text.replace(at, null.size(), nothing);
  engine::Json old = engine::Json::Parse(text);
  if (!old.IsArray()) throw std::runtime_error("tvq.sqlite: expected a list of blocks");

  std::vector<std::array<int, 6>> board(static_cast<size_t>(BoardLayout::UsualRows * BoardLayout::Columns));
  for (size_t cell = 0; cell < board.size() && cell < old.Size(); ++cell) {
    const engine::Json& block = old[cell];
    if (block.Size() < 1 || block.Size() > 6) throw std::runtime_error("tvq.sqlite: a block has 6 numbers");
    if (block[0].AsInt() != 0) engine::FromJson(block, board[cell]);
  }
  return board;
}

void TakeOver(const Taken& taken, const std::string& value) {
  LogHelper::LogFormat("{}: {}", taken.oldKey, value);
  switch (taken.kind) {
    case Kind::Text:
      ManagerLocalData::SetStringData(taken.newKey, value);
      break;
    case Kind::Fraction:
      ManagerLocalData::SetFloatData(taken.newKey, Tools::ParseFloat(value));
      break;
    case Kind::Number:
      ManagerLocalData::SetInt(taken.newKey, Tools::ParseInt(value));
      break;
    case Kind::Board:
      ManagerLocalData::SetTable(taken.newKey, ReadBoard(value));
      break;
  }
}

// Whatever else is lost, the best score isn't, and nobody has to sit through the guide again.
void BeginWith(int bestScore) {
  ManagerLocalData::DeleteAll();
  ManagerLocalData::SetStringData("LEGACY_STORE_IMPORT", "err");
  ManagerLocalData::SetInt("SCORE_CUR", 0);
  ManagerLocalData::SetInt("SCORE_BEST", bestScore);
  ManagerLocalData::SetTable("GUIDE", GuideData{.step = 4, .end = true});
}

void TakeOverFrom(const std::filesystem::path& file) {
  int bestScore = 0;
  try {
    Rows rows = ReadRows(file);
    for (auto& [key, value] : rows) {
      if (key != oldBest) continue;
      LogHelper::Log("先保证获取最高分");
      bestScore = Tools::ParseInt(Decode(value));
    }
    for (auto& [key, value] : rows) {
      auto taken = std::ranges::find(takenOver, key, &Taken::oldKey);
      if (taken != std::end(takenOver)) TakeOver(*taken, Decode(value));
    }
    ManagerLocalData::SetStringData("LEGACY_STORE_IMPORT", "done");
  } catch (const std::exception& problem) {
    engine::Log::Warning("The old version's progress can't be taken over, only its best score, {}: {}",
                         bestScore, problem.what());
    BeginWith(bestScore);
  }
}

}  // namespace

void OldStore::Import() {
  std::string marker = ManagerLocalData::GetStringData("LEGACY_STORE_IMPORT");
  if (marker == "done" || marker == "err") return;

  std::error_code ignored;
  std::filesystem::path file;
  for (const Place& place : Places()) {
    if (!std::filesystem::exists(place.file, ignored)) continue;
    LogHelper::LogFormat("{}", place.phone);
    file = place.file;
  }
  if (file.empty()) return;
  TakeOverFrom(file);
  // The old store goes only when its successor is safe.
  if (!ManagerLocalData::SaveDataNow()) return;
  for (const Place& place : Places()) std::filesystem::remove(place.file, ignored);
}

}  // namespace game

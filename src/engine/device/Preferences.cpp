#include "device/Preferences.h"

#include <cassert>
#include <map>
#include <optional>
#include <variant>

#include "assets/Files.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/MainThread.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

using Value = std::variant<int32_t, float, std::string>;
using Values = std::map<std::string, Value, std::less<>>;

struct Store {
  fs::path folder;
  Values values;
  bool loaded = false;
  bool changed = false;
};
Store& The() {
  static Store store;
  return store;
}

// The file is a JSON object with one value on each line, so that a damaged line costs no other. The one
// before it is kept beside it.
fs::path Current() { return The().folder / "preferences.json"; }
fs::path Previous() { return The().folder / "preferences.old.json"; }

std::string Write(const Values& values) {
  std::string text = "{";
  const char* separator = "\n";
  for (auto& [key, value] : values) {
    text += std::exchange(separator, ",\n");
    text += Json(key).Text() + ": " + std::visit([](auto& v) { return Json(v).Text(); }, value);
  }
  return text += "\n}\n";
}

std::optional<Value> ToValue(const Json& json) {
  if (json.IsText()) return json.AsText();
  if (json.IsDouble()) return static_cast<float>(json.AsDouble());
  if (json.IsInt() && json.AsInt() == static_cast<int32_t>(json.AsInt()))
    return static_cast<int32_t>(json.AsInt());
  return {};
}

bool ReadLine(std::string_view line, Values& into) {
  Json json;
  if (line.ends_with(',')) line.remove_suffix(1);
  if (!Json::TryParse("{" + std::string(line) + "}", json) || json.Size() != 1) return false;
  auto& [key, found] = json.All().front();
  auto value = ToValue(found);
  if (value) into.insert_or_assign(key, std::move(*value));
  return value.has_value();
}

// None when the file isn't there or isn't whole.
std::optional<Values> Read(const fs::path& file) {
  auto text = Files::ReadFile(file);
  if (!text) return {};
  std::string_view rest = *text;
  if (!rest.starts_with("{\n") || !rest.ends_with("\n}\n")) return {};
  rest.remove_prefix(2);
  Values values;
  for (int number = 2; rest != "}\n"; ++number) {
    std::string_view line = rest.substr(0, rest.find('\n'));
    rest.remove_prefix(line.size() + 1);
    if (!ReadLine(line, values))
      Log::Error("{}:{}: expected \"name\": number or text; this value is lost", file.string(), number);
  }
  return values;
}

Store& Loaded() {
  assert(MainThread::IsCurrent());
  Store& store = The();
  if (store.loaded) return store;
  store.loaded = true;
  if (store.folder.empty()) return store;
  auto values = Read(Current());
  if (!values) {
    std::error_code error;
    bool damaged = fs::exists(Current(), error);
    // Out of the way, so that Save doesn't put it in the place of the good one.
    if (damaged) fs::rename(Current(), store.folder / "preferences.damaged", error);
    values = Read(Previous());
    if (damaged)
      Log::Error("{}: damaged; {}", Current().string(),
                 values ? "going on with the values saved before" : "starting afresh");
  }
  if (values) store.values = std::move(*values);
  return store;
}

template <class T>
const T* Find(std::string_view key) {
  auto& values = Loaded().values;
  auto found = values.find(key);
  return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}

void Set(std::string_view key, Value value) {
  Store& store = Loaded();
  store.changed = true;
  auto found = store.values.find(key);
  if (found != store.values.end()) {
    found->second = std::move(value);
  } else {
    store.values.emplace(key, std::move(value));
  }
}

}  // namespace

void Preferences::SetFolder(fs::path folder) {
  Reset();
  The().folder = std::move(folder);
}
const fs::path& Preferences::Folder() { return The().folder; }

bool Preferences::Has(std::string_view key) { return Loaded().values.contains(key); }

int32_t Preferences::GetInt(std::string_view key, int32_t otherwise) {
  auto value = Find<int32_t>(key);
  return value ? *value : otherwise;
}
float Preferences::GetFloat(std::string_view key, float otherwise) {
  auto value = Find<float>(key);
  return value ? *value : otherwise;
}
std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
  auto value = Find<std::string>(key);
  return value ? *value : std::string(otherwise);
}

void Preferences::SetInt(std::string_view key, int32_t value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

void Preferences::Delete(std::string_view key) {
  Store& store = Loaded();
  auto found = store.values.find(key);
  if (found == store.values.end()) return;
  store.values.erase(found);
  store.changed = true;
}

void Preferences::DeleteAll() {
  Loaded().values.clear();
  The().changed = true;
}

bool Preferences::Save() {
  Store& store = Loaded();
  if (!store.changed || store.folder.empty()) return true;
  std::error_code error;
  fs::rename(Current(), Previous(), error);  // there is none at the first time
  if (!Files::WriteFile(Current(), Write(store.values))) return false;
  store.changed = false;
  return true;
}

void Preferences::Reset() {
  Store& store = The();
  store = {.folder = std::move(store.folder)};
}

}  // namespace engine

#include "device/Preferences.h"

#include <algorithm>
#include <atomic>
#include <cassert>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <variant>

#include "assets/Files.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/MainThread.h"
#include "base/Worker.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// The last is what only a newer version of the game can read. It is kept for it.
using Value = std::variant<int32_t, float, std::string, Json>;
using Values = std::map<std::string, Value, std::less<>>;

// The file is a JSON object with one value on each line, so that a damaged line costs no other. Behind the
// value stand blanks that nobody sees: spaces and tabs, the bits of the line's checksum. Older versions of
// the game skip them, and write lines without any. The file before it is kept beside it.
fs::path CurrentIn(const fs::path& folder) { return folder / "preferences.json"; }
fs::path PreviousIn(const fs::path& folder) { return folder / "preferences.old.json"; }

constexpr size_t sumBits = 16;
constexpr std::string_view blanks = " \t";

std::string SumOf(std::string_view line) {
  uint32_t sum = 0xFFFF;
  for (char c : line) {
    sum ^= static_cast<uint32_t>(static_cast<uint8_t>(c)) << 8;
    for (int bit = 0; bit < 8; ++bit) sum = (sum << 1) ^ (sum & 0x8000 ? 0x11021 : 0);
  }
  std::string bits;
  for (size_t bit = 0; bit < sumBits; ++bit) bits += blanks[sum >> bit & 1];
  return bits;
}

std::string WithSums(std::string_view text) {
  std::string with;
  with.reserve(text.size() * 5 / 4);
  while (!text.empty()) {
    std::string_view line = text.substr(0, text.find('\n'));
    text.remove_prefix(line.size() + 1);
    bool isFollowed = line.ends_with(',');
    if (isFollowed) line.remove_suffix(1);
    with += line;
    if (line.starts_with('"')) with += SumOf(line);
    with += isFollowed ? ",\n" : "\n";
  }
  return with;
}

// Brings the values to the disk while the game goes on. Of several states that wait the last one is enough.
class Saving {
 public:
  explicit Saving(fs::path folder) : _folder(std::move(folder)) {}

  void Write(std::string text) {
    std::lock_guard guard(_lock);
    if (!std::exchange(_waiting, std::move(text))) _worker.Do([this] { WriteWaiting(); });
  }
  void Finish() { _worker.Finish(); }
  bool IsRefused() const { return _refused; }

 private:
  // At each moment there is a whole file under one of the two names, and both have been on the disk before
  // they got them.
  void WriteWaiting() {
    std::string text;
    {
      std::lock_guard guard(_lock);
      text = *std::exchange(_waiting, {});
    }
    fs::path current = CurrentIn(_folder), previous = PreviousIn(_folder);
    std::error_code error;
    if (fs::exists(current, error)) {
      fs::remove(previous, error);
      fs::create_hard_link(current, previous, error);
      if (error) fs::rename(current, previous, error);  // not every disk has links
    }
    _refused = !Files::WriteFile(current, WithSums(text));
  }

  const fs::path _folder;
  std::mutex _lock;
  std::optional<std::string> _waiting;
  std::atomic<bool> _refused = false;
  Worker _worker{"Preferences"};  // the last member: it may still be writing while the others go
};

struct Store {
  fs::path folder;
  Values values;
  std::string previous;                         // the file before the one that was loaded
  std::set<std::string, std::less<>> restored;  // keys whose values come from there
  std::unique_ptr<Saving> saving;
  bool loaded = false;
  bool changed = false;
};
Store& The() {
  static Store store;
  return store;
}

std::string Write(const Values& values) {
  std::string text = "{";
  const char* separator = "\n";
  for (auto& [key, value] : values) {
    text += std::exchange(separator, ",\n");
    text += Json(key).Text() + ": " + std::visit([](auto& v) { return Json(v).Text(); }, value);
  }
  return text += "\n}\n";
}

Value ToValue(const Json& json) {
  if (json.IsText()) return json.AsText();
  if (json.IsDouble()) return static_cast<float>(json.AsDouble());
  if (json.IsInt() && json.AsInt() == static_cast<int32_t>(json.AsInt()))
    return static_cast<int32_t>(json.AsInt());
  return json;
}

// Gives its key; none when it is damaged.
std::optional<std::string> ReadLine(std::string_view line, Values& into) {
  Json json;
  if (line.ends_with(',')) line.remove_suffix(1);
  std::string_view sum = line.substr(line.find_last_not_of(blanks) + 1);
  line.remove_suffix(sum.size());
  if (!sum.empty() && sum != SumOf(line)) return {};
  if (!Json::TryParse("{" + std::string(line) + "}", json) || json.Size() != 1) return {};
  auto& [key, found] = json.All().front();
  into.insert_or_assign(key, ToValue(found));
  return key;
}

struct Content {
  Values values;
  std::set<std::string>
      beforeDamage;  // the keys after which something couldn't be read; "" for the beginning
};

// None when it isn't whole.
std::optional<Content> Read(std::string_view text, const fs::path& file) {
  if (!text.starts_with("{\n") || !text.ends_with("\n}\n")) return {};
  text.remove_prefix(2);
  Content content;
  std::string last;
  for (int number = 2; text != "}\n"; ++number) {
    std::string_view line = text.substr(0, text.find('\n'));
    text.remove_prefix(line.size() + 1);
    if (auto key = ReadLine(line, content.values)) {
      last = *key;
      continue;
    }
    Log::Error("{}:{}: expected \"name\": value; it is as it was one save earlier", file.string(), number);
    content.beforeDamage.insert(last);
  }
  return content;
}

// The lines are in order of their keys, so the neighbours tell which ones are missing.
std::set<std::string, std::less<>> FillGaps(Content& content, const Values& before) {
  std::set<std::string, std::less<>> filled;
  Values found;
  for (auto& [key, value] : before) {
    auto next = content.values.upper_bound(key);
    std::string_view last = next == content.values.begin() ? "" : std::string_view(std::prev(next)->first);
    if (last != key && content.beforeDamage.contains(std::string(last))) {
      found.emplace(key, value);
      filled.insert(key);
    }
  }
  content.values.merge(found);
  return filled;
}

Store& Loaded() {
  assert(MainThread::IsCurrent());
  Store& store = The();
  if (store.loaded) return store;
  store.loaded = true;
  if (store.folder.empty()) return store;
  fs::path current = CurrentIn(store.folder), previous = PreviousIn(store.folder);
  store.previous = Files::ReadFile(previous).value_or("");
  auto text = Files::ReadFile(current);
  auto content = Read(text.value_or(""), current);
  if (content && !content->beforeDamage.empty()) {
    if (auto before = Read(store.previous, previous)) store.restored = FillGaps(*content, before->values);
  }
  if (!content) {
    // Out of the way, so that a save doesn't put it in the place of the good one.
    std::error_code error;
    if (text) fs::rename(current, store.folder / "preferences.damaged", error);
    content = Read(store.previous, previous);
    if (text)
      Log::Error("{}: damaged; {}", current.string(),
                 content ? "going on with the values saved before" : "starting afresh");
  }
  if (content) store.values = std::move(content->values);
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

void Preferences::Save() {
  Store& store = Loaded();
  if ((!store.changed && !IsRefused()) || store.folder.empty()) return;
  if (!store.saving) store.saving = std::make_unique<Saving>(store.folder);
  store.changed = false;
  store.saving->Write(Write(store.values));
}

bool Preferences::SaveNow() {
  Save();
  if (The().saving) The().saving->Finish();
  return !IsRefused();
}

bool Preferences::IsRefused() { return The().saving && The().saving->IsRefused(); }

bool Preferences::TakeBack(std::initializer_list<std::string_view> keys) {
  Store& store = Loaded();
  auto before = Read(store.previous, PreviousIn(store.folder));
  if (!before) return false;
  for (std::string_view key : keys)
    if (!before->values.contains(key)) return false;
  for (std::string_view key : keys) Set(key, before->values.find(key)->second);
  return true;
}

void Preferences::Reunite(std::initializer_list<std::string_view> keys) {
  auto isRestored = [&](std::string_view key) { return Loaded().restored.contains(key); };
  if (std::ranges::any_of(keys, isRestored)) TakeBack(keys);
}

void Preferences::Reset() {
  Store& store = The();
  store = {.folder = std::move(store.folder)};
}

}  // namespace engine

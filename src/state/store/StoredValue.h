#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "state/ManagerLocalData.h"

namespace game {

// Somebody may play for many years: a full counter stays full.
inline int CountOn(int count, int more = 1) {
  return static_cast<int>(std::clamp<int64_t>(int64_t{count} + more, INT32_MIN, INT32_MAX));
}

// Whose number it is: the main game's progress is not stored while a mini game is played.
enum class Belongs { ToEverybody, ToMainGame };

// A number or text that the game remembers. It is read once, with Load, and then known by heart; every change
// goes to the store as well.
template <class T>
class StoredValue {
 public:
  explicit StoredValue(std::string_view key, T first = {}, Belongs belongs = Belongs::ToEverybody)
      : _key(key), _first(first), _now(std::move(first)), _belongs(belongs) {}

  void Load() { _now = Read(_first); }
  const T& Get() const { return _now; }
  operator const T&() const { return _now; }
  void Set(T value) {
    _now = std::move(value);
    Write();
  }
  void Add(T more) { Set(Sum(_now, more)); }
  void SetAndSave(T value) {
    Set(std::move(value));
    ManagerLocalData::SaveData();
  }
  void AddAndSave(T more) { SetAndSave(Sum(_now, more)); }
  void Forget() {
    ManagerLocalData::ClearData(_key);
    _now = _first;
  }
  bool IsStored() const { return ManagerLocalData::HaveData(_key); }

 private:
  std::string_view _key;
  T _first, _now;
  Belongs _belongs;

  static int Sum(int a, int b) { return CountOn(a, b); }
  static float Sum(float a, float b) { return a + b; }

  int Read(int otherwise) const { return ManagerLocalData::GetIntData(_key, otherwise); }
  float Read(float otherwise) const { return ManagerLocalData::GetFloatData(_key, otherwise); }
  std::string Read(const std::string& otherwise) const {
    return ManagerLocalData::GetStringData(_key, otherwise);
  }
  void Write() const {
    if constexpr (std::is_same_v<T, int>) {
      _belongs == Belongs::ToMainGame ? ManagerLocalData::SetIntData(_key, _now)
                                      : ManagerLocalData::SetInt(_key, _now);
    } else if constexpr (std::is_same_v<T, float>) {
      ManagerLocalData::SetFloatData(_key, _now);
    } else {
      ManagerLocalData::SetStringData(_key, _now);
    }
  }
};

// A whole record that belongs to the main game: its changes are stored outside of other modes and the guide
// only.
template <class T>
class StoredTable {
 public:
  explicit StoredTable(std::string_view key) : _key(key) {}

  void Load() {
    _now = ManagerLocalData::GetTableData<T>(_key).value_or(T{});
    _isLoaded = true;
  }
  T& Get() {
    if (!_isLoaded) Load();
    return _now;
  }
  T* operator->() { return &Get(); }
  void Store() { ManagerLocalData::SetTableData(_key, Get()); }
  void StoreAlways() { ManagerLocalData::SetTable(_key, Get()); }
  bool IsStored() const { return ManagerLocalData::HaveData(_key); }

 private:
  std::string_view _key;
  T _now;
  bool _isLoaded = false;
};

}  // namespace game

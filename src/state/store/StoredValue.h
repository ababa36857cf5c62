#pragma once
#include <algorithm>
#include <cstdint>
#include <optional>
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

// A number, a text or a whole record that the game remembers, by its key. It stands beside the code that owns
// it and keeps nothing in memory:
//
//   constexpr Stored<int> visits{"HOME_VISITS"};
//   visits.Add();
template <class T>
class Stored {
 public:
  constexpr explicit Stored(std::string_view key, Belongs belongs = Belongs::ToEverybody)
      : _key(key), _belongs(belongs) {}

  T Get(T otherwise = T()) const {
    if constexpr (std::is_same_v<T, int>) {
      return ManagerLocalData::GetIntData(_key, otherwise);
    } else if constexpr (std::is_same_v<T, float>) {
      return ManagerLocalData::GetFloatData(_key, otherwise);
    } else if constexpr (std::is_same_v<T, std::string>) {
      return ManagerLocalData::GetStringData(_key, otherwise);
    } else {
      return ManagerLocalData::GetTableData<T>(_key).value_or(std::move(otherwise));
    }
  }
  void Set(const T& value) const {
    if constexpr (std::is_same_v<T, int>) {
      _belongs == Belongs::ToMainGame ? ManagerLocalData::SetIntData(_key, value)
                                      : ManagerLocalData::SetInt(_key, value);
    } else if constexpr (std::is_same_v<T, float>) {
      ManagerLocalData::SetFloatData(_key, value);
    } else if constexpr (std::is_same_v<T, std::string>) {
      ManagerLocalData::SetStringData(_key, value);
    } else {
      _belongs == Belongs::ToMainGame ? ManagerLocalData::SetTableData(_key, value)
                                      : ManagerLocalData::SetTable(_key, value);
    }
  }
  void Add(T more = 1) const { Set(Sum(Get(), more)); }
  void Forget() const { ManagerLocalData::ClearData(_key); }
  bool IsStored() const { return ManagerLocalData::HaveData(_key); }

  static int Sum(int a, int b) { return CountOn(a, b); }
  static float Sum(float a, float b) { return a + b; }

 private:
  std::string_view _key;
  Belongs _belongs;
};

// The same, known by heart once it has been asked for: for what is asked for all the time, and for what goes
// on counting while nothing of it may be stored. Load reads it again.
template <class T>
class StoredValue {
 public:
  explicit StoredValue(std::string_view key, T first = {}, Belongs belongs = Belongs::ToEverybody)
      : _stored(key, belongs), _first(std::move(first)) {}

  void Load() { _now = _stored.Get(_first); }
  const T& Get() const {
    if (!_now) _now = _stored.Get(_first);
    return *_now;
  }
  operator const T&() const { return Get(); }
  void Set(T value) {
    _now = std::move(value);
    _stored.Set(*_now);
  }
  void Add(T more) { Set(Stored<T>::Sum(Get(), more)); }
  void SetAndSave(T value) {
    Set(std::move(value));
    ManagerLocalData::SaveData();
  }
  void AddAndSave(T more) { SetAndSave(Stored<T>::Sum(Get(), more)); }
  void Forget() {
    _stored.Forget();
    _now = _first;
  }
  bool IsStored() const { return _stored.IsStored(); }

 private:
  Stored<T> _stored;
  T _first;
  mutable std::optional<T> _now;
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
  std::string_view Key() const { return _key; }
  bool IsStored() const { return ManagerLocalData::HaveData(_key); }

 private:
  std::string_view _key;
  T _now;
  bool _isLoaded = false;
};

}  // namespace game

#pragma once
#include <string>
#include <string_view>

#include "base/Json.h"
#include "storage/preferences/DefaultEncryptor.h"

namespace OVF {

// Encrypted objects under names, kept on the phone. Where they lie is up to the kind of preferences. Null
// stands for no object.
class Preferences {
 public:
  explicit Preferences(std::string_view name, DefaultEncryptor encryptor = {})
      : _name(name.empty() ? "_GLOBAL_" : name), _encryptor(std::move(encryptor)) {}
  virtual ~Preferences() = default;

  // `otherwise` when there is none. One that can't be read counts as none and is reported.
  virtual engine::Json GetObject(std::string_view key, const engine::Json& otherwise = {}) = 0;
  virtual bool SetObject(std::string_view key,
                         const engine::Json& value) = 0;  // false when it can't be stored
  virtual bool ContoinsKey(std::string_view key) = 0;
  virtual void Remove(std::string_view key) = 0;
  virtual void RemoveAll() = 0;
  virtual void Load() {}

  const std::string& Name() const { return _name; }

  // The one preferences of that name, among the values that the phone remembers.
  static Preferences& GetPreferences(std::string_view name);
  static Preferences& GetGlobalPreferences() { return GetPreferences(""); }

 protected:
  static std::string TextOf(const engine::Json& value) { return value.IsNull() ? "" : value.Text(); }
  const DefaultEncryptor& Encryptor() const { return _encryptor; }
  std::string Encode(const engine::Json& value) const { return _encryptor.Encode(TextOf(value)); }
  engine::Json Decode(std::string_view bytes, std::string_view source, const engine::Json& otherwise) const;

 private:
  std::string _name;
  DefaultEncryptor _encryptor;
};

}  // namespace OVF

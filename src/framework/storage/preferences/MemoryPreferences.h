#pragma once
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

#include "storage/preferences/Preferences.h"

namespace OVF {

// All keys in one file, held in memory. What has changed is written every ten seconds and at the end.
class MemoryPreferences : public Preferences {
 public:
  explicit MemoryPreferences(std::string_view name, std::shared_ptr<const ISerializer> serializer = nullptr,
                             std::shared_ptr<const IEncryptor> encryptor = nullptr);
  ~MemoryPreferences() override;

  void Load() override;
  engine::Json GetObject(std::string_view key, const engine::Json& otherwise = {}) override;
  bool SetObject(std::string_view key, const engine::Json& value) override;
  bool ContoinsKey(std::string_view key) override;
  void Remove(std::string_view key) override;
  void RemoveAll() override;

 private:
  std::filesystem::path _file;
  std::mutex _lock;
  std::condition_variable_any _wake;
  engine::Json _content;  // each object as a text of its own
  bool _hasChange = false;
  std::jthread _thread;

  void WriteRegularly(std::stop_token stop);
  void Write();
};

}  // namespace OVF

#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "base/Fields.h"
#include "base/Task.h"

namespace game {

// Records of the game as files in the player's folder, and folders of them as archives. What the disk refuses
// throws, unless a line says otherwise.
class FileUtils {
 public:
  static std::string GetAbsolutePath(std::string_view fileName);  // in the player's folder
  static std::string GetAssetsPath();                             // the installed content
  static bool IsFileExist(const std::filesystem::path& path);
  static bool IsDirectoryExist(const std::filesystem::path& path);
  static void DeleteFile(const std::filesystem::path& folder);  // with everything in it

  static void CompressFile(const std::filesystem::path& folder, const std::filesystem::path& zip);
  // Refuses an archive that would write outside the folder or over a file.
  static void DecompressFile(const std::filesystem::path& zip, const std::filesystem::path& folder);

  // Writes the value as one line of JSON. A value that says nothing (null) writes nothing.
  template <class T>
  static void Save(const T& value, std::string_view fileName) {
    if (engine::Json json = engine::ToJson(value); !json.IsNull()) WriteLine(GetAbsolutePath(fileName), json);
  }
  // For worker threads, which wait for the disk: makes the folder when there is none, then calls back. Logs
  // what went wrong instead of calling back.
  template <class T>
  static void SaveAsync(const T& value, std::string_view fileName, const std::filesystem::path& folder,
                        const std::function<void()>& callback = {}) {
    engine::Json json = engine::ToJson(value);
    if (!json.IsNull() && TryWriteLine(folder / fileName, json) && callback) callback();
  }

  // None when there is no such file; throws when it holds no JSON.
  template <class T>
  static std::optional<T> LoadData(const std::filesystem::path& file) {
    auto json = ReadJson(file);
    return json ? std::optional(engine::FromJson<T>(*json)) : std::nullopt;
  }
  // From the player's folder. None also when the file holds no JSON.
  template <class T>
  static engine::Task<std::optional<T>> LoadDataAsync(std::string relativePath) {
    try {
      co_return LoadData<T>(GetAbsolutePath(relativePath));
    } catch (const engine::JsonError&) {
      co_return std::nullopt;
    }
  }

 private:
  static void WriteLine(const std::filesystem::path& file, const engine::Json& json);
  static bool TryWriteLine(const std::filesystem::path& file, const engine::Json& json);
  static std::optional<engine::Json> ReadJson(const std::filesystem::path& file);
};

}  // namespace game

#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The game's installed content: everything authored, found by address. An address is how code names a thing
// ("Prefabs_Scene3/ComboEff", "data_unitScore"); its last word is the file's name, whatever folder it lies
// in.
class Files {
 public:
  static void SetFolder(std::filesystem::path folder);  // the installed content
  static const std::filesystem::path& Folder();
  // In this run `address` means another file: for tests, and for trying out a table.
  static void Replace(std::string_view address, std::filesystem::path file);

  // The file of that name with one of the kind's endings (".xml"); none when there isn't any.
  static std::optional<std::filesystem::path> Find(std::string_view address, std::string_view ending);
  static std::optional<std::string> Read(std::string_view address, std::string_view ending);

  static std::optional<std::string> ReadFile(const std::filesystem::path& file);
  // Replaces the file in one step: after a crash there is either the old or the new one. False when it can't.
  static bool WriteFile(const std::filesystem::path& file, std::string_view text);
  static void Reset();
};

}  // namespace engine

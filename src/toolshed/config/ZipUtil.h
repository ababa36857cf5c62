#pragma once
#include <filesystem>
#include <istream>
#include <map>
#include <string>

#include "storage/Archive.h"

namespace game {

// The archives that configuration tables travel in. All have the password of content/settings/archives.json.
// Two of them, "ApplicationConfig.bytes" and "NumericalConfig.bytes", also come with the game: their bare
// names mean those. What can't be read throws std::runtime_error.
class ZipUtil {
 public:
  using Texts = std::map<std::string, std::string>;  // by file name, without folder and ending
  static Texts DoDeCompressFileToMemory(const std::filesystem::path& archive);
  static Texts DoDeCompressFileToMemory(std::istream& archive);

  static void DoDeCompressFile(const std::filesystem::path& targetDirectory,
                               const std::filesystem::path& archive);
  static void DoCompressFile(const std::filesystem::path& sourceDirectory,
                             const std::filesystem::path& archive);
};

}  // namespace game

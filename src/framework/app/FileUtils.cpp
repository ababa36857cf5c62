#include "app/FileUtils.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/Files.h"
#include "device/Preferences.h"
#include "storage/Archive.h"

namespace game {

namespace fs = std::filesystem;
using engine::Files;
using engine::Json;
using OVF::Archive;

std::string FileUtils::GetAbsolutePath(std::string_view fileName) {
  return (engine::Preferences::Folder() / fileName).string();
}
std::string FileUtils::GetAssetsPath() { return Files::Folder().string(); }

bool FileUtils::IsFileExist(const fs::path& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}
bool FileUtils::IsDirectoryExist(const fs::path& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}
void FileUtils::DeleteFile(const fs::path& folder) { fs::remove_all(folder); }

void FileUtils::CompressFile(const fs::path& folder, const fs::path& zip) { Archive::Pack(folder, zip); }
void FileUtils::DecompressFile(const fs::path& zip, const fs::path& folder) {
  Archive::Unpack(Archive::Read(zip), folder, Archive::Existing::Refuse);
}

void FileUtils::WriteLine(const fs::path& file, const Json& json) {
  if (!TryWriteLine(file, json)) throw std::runtime_error(fmt::format("{} cannot be written", file.string()));
}
bool FileUtils::TryWriteLine(const fs::path& file, const Json& json) {
  return Files::WriteFile(file, json.Text() + "\n");
}

std::optional<Json> FileUtils::ReadJson(const fs::path& file) {
  auto text = Files::ReadFile(file);
  if (!text) return {};
  // Older records are broken into lines anywhere, even inside a text.
  std::erase_if(*text, [](char c) { return c == '\n' || c == '\r'; });
  try {
    return Json::Parse(*text);
  } catch (const engine::JsonError& e) {
    throw engine::JsonError(fmt::format("{}: {}", file.string(), e.what()));
  }
}

}  // namespace game

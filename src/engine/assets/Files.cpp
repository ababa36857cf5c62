#include "assets/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <fstream>
#include <map>
#include <mutex>

#include "base/Log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

struct Content {
  std::mutex lock;
  fs::path folder;
  bool listed = false;
  std::multimap<std::string, fs::path> files;  // by file name
  std::map<std::string, fs::path, std::less<>> replaced;
};
Content& The() {
  static Content content;
  return content;
}

void List(Content& content) {
  content.listed = true;
  content.files.clear();
  std::error_code error;
  for (fs::recursive_directory_iterator
           at(content.folder, fs::directory_options::follow_directory_symlink, error),
       end;
       at != end; at.increment(error)) {
    if (at->is_regular_file()) content.files.emplace(at->path().filename().string(), at->path());
  }
}

std::string LastWord(std::string_view address) {
  if (size_t slash = address.rfind('/'); slash != address.npos) address.remove_prefix(slash + 1);
  for (std::string_view ending : {".prefab", ".spriteatlas", ".asset"})
    if (address.ends_with(ending)) address.remove_suffix(ending.size());
  return std::string(address);
}

}  // namespace

void Files::SetFolder(fs::path folder) {
  Content& content = The();
  std::lock_guard guard(content.lock);
  content.folder = std::move(folder);
  content.listed = false;
}

const fs::path& Files::Folder() { return The().folder; }

void Files::Replace(std::string_view address, fs::path file) {
  std::lock_guard guard(The().lock);
  The().replaced[LastWord(address)] = std::move(file);
}

std::optional<fs::path> Files::Find(std::string_view address, std::string_view ending) {
  Content& content = The();
  std::lock_guard guard(content.lock);
  std::string name = LastWord(address);
  if (auto replaced = content.replaced.find(name); replaced != content.replaced.end())
    return replaced->second;
  if (!content.listed) List(content);
  auto [first, last] = content.files.equal_range(name.ends_with(ending) ? name : name + std::string(ending));
  if (first == last) return {};
  // Of several files with one name the address' own folder decides.
  std::string folder = fs::path(address).parent_path().filename().string();
  for (auto at = first; at != last; ++at)
    if (at->second.parent_path().filename() == folder) return at->second;
  return first->second;
}

std::optional<std::string> Files::Read(std::string_view address, std::string_view ending) {
  auto file = Find(address, ending);
  return file ? ReadFile(*file) : std::nullopt;
}

std::optional<std::string> Files::ReadFile(const fs::path& file) {
  std::error_code error;
  auto size = fs::file_size(file, error);
  std::ifstream in(file, std::ios::binary);
  if (error || !in) return {};
  std::string text(size, '\0');
  in.read(text.data(), static_cast<std::streamsize>(size));
  text.resize(static_cast<size_t>(in.gcount()));
  return text;
}

bool Files::WriteFile(const fs::path& file, std::string_view text) {
  // One writer at a time for each file. A kill leaves at most one unfinished copy, which the next write
  // takes.
  static std::mutex writing[64];
  std::lock_guard guard(writing[fs::hash_value(file) % std::size(writing)]);
  std::error_code error;
  if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);
  fs::path fresh = file;
  fresh += ".new";
  int out = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0644);
  bool written = out >= 0;
  while (written && !text.empty()) {
    ssize_t done = ::write(out, text.data(), text.size());
    written = done > 0;
    if (written) text.remove_prefix(static_cast<size_t>(done));
  }
  if (out >= 0) written = ::close(out) == 0 && written;
  if (written) fs::rename(fresh, file, error);
  if (written && !error) return true;
  fs::remove(fresh, error);
  Log::Error("{}: cannot be written", file.string());
  return false;
}

void Files::Reset() {
  Content& content = The();
  std::lock_guard guard(content.lock);
  content.replaced.clear();
  content.listed = false;
}

}  // namespace engine

#include "assets/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <mutex>
#include <utility>

#include "base/Log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

struct Content {
  std::mutex lock;
  fs::path folder;
  std::vector<fs::path> added;  // the latest last
  bool listed = false;
  struct File {
    fs::path path, root;
  };
  std::multimap<std::string, File> files;  // by file name, in the order of the roots
  std::map<std::string, fs::path, std::less<>> replaced;
};
Content& The() {
  static Content content;
  return content;
}

std::vector<fs::path> RootsOf(const Content& content) {
  std::vector<fs::path> roots(content.added.rbegin(), content.added.rend());
  roots.push_back(content.folder);
  return roots;
}

// Links belong to the installed content alone: in a download they could lead anywhere.
void List(Content& content, const fs::path& root, bool withLinks) {
  auto options = withLinks ? fs::directory_options::follow_directory_symlink : fs::directory_options::none;
  std::error_code error;
  for (fs::recursive_directory_iterator at(root, options, error), end; at != end; at.increment(error)) {
    if (at->is_regular_file(error) && (withLinks || !at->is_symlink(error)))
      content.files.emplace(at->path().filename().string(), Content::File{at->path(), root});
  }
}

void List(Content& content) {
  if (std::exchange(content.listed, true)) return;
  content.files.clear();
  for (const fs::path& root : RootsOf(content)) List(content, root, root == content.folder);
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

void Files::AddRoot(const fs::path& folder) {
  Content& content = The();
  std::lock_guard guard(content.lock);
  std::erase(content.added, folder);
  content.added.push_back(folder);
  content.listed = false;
}

void Files::RemoveRoot(const fs::path& folder) {
  Content& content = The();
  std::lock_guard guard(content.lock);
  std::erase(content.added, folder);
  content.listed = false;
}

std::vector<fs::path> Files::Roots() {
  std::lock_guard guard(The().lock);
  return RootsOf(The());
}

static std::optional<Content::File> FindFile(std::string_view address, std::string_view ending) {
  Content& content = The();
  std::lock_guard guard(content.lock);
  std::string name = LastWord(address);
  if (auto replaced = content.replaced.find(name); replaced != content.replaced.end())
    return Content::File{replaced->second, replaced->second.parent_path()};
  List(content);
  auto [first, last] = content.files.equal_range(name.ends_with(ending) ? name : name + std::string(ending));
  if (first == last) return {};
  // Of several files with one name the address' own folder decides.
  std::string folder = fs::path(address).parent_path().filename().string();
  for (auto at = first; at != last; ++at)
    if (at->second.path.parent_path().filename() == folder) return at->second;
  return first->second;
}

std::optional<fs::path> Files::Find(std::string_view address, std::string_view ending) {
  auto file = FindFile(address, ending);
  return file ? std::optional(file->path) : std::nullopt;
}

std::optional<fs::path> Files::RootOf(std::string_view address, std::string_view ending) {
  auto file = FindFile(address, ending);
  return file ? std::optional(file->root) : std::nullopt;
}

std::optional<fs::path> Files::At(const fs::path& place) {
  if (place.is_absolute() || std::ranges::find(place, "..") != place.end()) {
    Log::Error("{}: leads out of the content", place.string());
    return {};
  }
  Content& content = The();
  std::lock_guard guard(content.lock);
  for (const fs::path& root : RootsOf(content)) {
    std::error_code error;
    fs::path real = fs::canonical(root / place, error);
    if (error || root.empty()) continue;
    fs::path home = fs::canonical(root, error);
    bool isInside = std::ranges::mismatch(home, real).in1 == home.end();
    if (isInside || root == content.folder) return root / place;
  }
  return {};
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
  content.added.clear();
  content.listed = false;
}

}  // namespace engine

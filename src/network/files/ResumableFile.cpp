#include "network/files/ResumableFile.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fstream>
#include <stdexcept>
#include <utility>

#include "assets/Files.h"
#include "network/http/OVHttpResponse.h"

namespace OVNetwork {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view partEnding = ".tmp.12985", tagEnding = ".info";
constexpr int mostRestarts = 3;  // a server that never says the same twice isn't asked for ever

fs::path Beside(fs::path file, std::string_view ending) { return file += ending; }

int64_t SizeOf(const fs::path& file) {
  std::error_code error;
  auto size = fs::file_size(file, error);
  return error ? 0 : static_cast<int64_t>(size);
}

}  // namespace

ResumableFile::ResumableFile(fs::path file, int64_t longest) : _file(std::move(file)), _longest(longest) {}

fs::path ResumableFile::Part() const { return Beside(_file, partEnding); }
fs::path ResumableFile::Tag() const { return Beside(_file, tagEnding); }

void ResumableFile::Forget() const {
  std::error_code error;
  for (const fs::path& piece : {_file, Part(), Tag()}) fs::remove(piece, error);
}

int64_t ResumableFile::Begin() {
  Close();
  _isJudged = _isCurrent = _mustAskAgain = false;
  if (_file.has_parent_path()) fs::create_directories(_file.parent_path());
  auto tag = engine::Files::ReadFile(Tag());
  if (!tag) {
    fs::remove(_file);
    fs::remove(Part());
    return _first = 0;
  }
  _lastTag = *tag;
  if (fs::exists(Part())) return _first = SizeOf(Part());
  if (SizeOf(_file) > 0) return _first = Probe;
  fs::remove(_file);
  return _first = 0;
}

void ResumableFile::Take(const engine::HttpResponse& response, std::string_view bytes) {
  if (!response.IsSuccess()) return;  // a page that says why; End knows what to do
  if (!std::exchange(_isJudged, true)) Judge(response);
  if (!_isCurrent) Write(bytes);
}

void ResumableFile::Judge(const engine::HttpResponse& response) {
  std::string_view tag = response.Header("ETag");
  if (!tag.empty() && !_lastTag.empty() && tag != _lastTag) {
    StartAnew();  // comes first: the new mark must never stand beside the old file alone
    WriteTag(tag);
    AskAgain("the file has changed");
  }
  if (tag.empty() || tag == _lastTag) {
    _isCurrent = !fs::exists(Part()) && fs::exists(_file);
    if (_isCurrent) return;
  } else {
    StartAnew();
    WriteTag(tag);
  }

  // Not every server can send a part.
  auto range = response.status == 206 ? response.ContentRange() : std::nullopt;
  if (range && range->first != std::max<int64_t>(_first, 0)) {
    Drop();
    AskAgain("the server sends another part");
  }
  if (response.status != 206) StartAnew();
}

void ResumableFile::End(const engine::HttpResponse& response) {
  Close();
  if (_mustAskAgain) return;
  if (response.status == ResponseCode::ErrorRangeNotSatisfiable && !std::exchange(_wasUnsatisfiable, true)) {
    Drop();
    _mustAskAgain = true;
  }
  if (!response.IsSuccess()) return;

  auto range = response.ContentRange();
  int64_t all = range ? range->all : 0, have = SizeOf(Part());
  if (all > 0 && have > 0 && have != all) {
    Drop();
    throw std::runtime_error(fmt::format(
        "{2} download size error, the length of response data is {0}, but the size of download is {1}", all,
        have, _file.filename().string()));
  }
  if (fs::exists(Part())) fs::rename(Part(), _file);
}

void ResumableFile::AskAgain(std::string_view why) {
  _mustAskAgain = ++_restarts <= mostRestarts;
  throw std::runtime_error(std::string(why));
}

void ResumableFile::Write(std::string_view bytes) {
  if (_out < 0) _out = ::open(Part().c_str(), O_WRONLY | O_CREAT | O_APPEND, 0644);
  if (_longest > 0 && SizeOf(Part()) + static_cast<int64_t>(bytes.size()) > _longest) {
    Drop();
    throw std::runtime_error(fmt::format("{}: longer than {} bytes", _file.string(), _longest));
  }
  while (!bytes.empty()) {
    ssize_t written = _out < 0 ? -1 : ::write(_out, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) throw std::runtime_error(fmt::format("{}: {}", Part().string(), std::strerror(errno)));
    bytes.remove_prefix(static_cast<size_t>(written));
  }
}

void ResumableFile::StartAnew() {
  Close();
  _out = ::open(Part().c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND, 0644);
  if (_out < 0) throw std::runtime_error(fmt::format("{}: {}", Part().string(), std::strerror(errno)));
}

void ResumableFile::WriteTag(std::string_view tag) {
  std::ofstream out(Tag(), std::ios::binary);  // if a power cut takes it, the file is fetched anew
  out << tag;
  out.close();
  if (!out) throw std::runtime_error(Tag().string() + ": cannot be written");
  _lastTag = tag;
}

// Together with the old file, which is outdated: its mark may be the new one's by now.
void ResumableFile::Drop() {
  Close();
  fs::remove(Part());
  fs::remove(_file);
}

void ResumableFile::Close() {
  if (_out >= 0) ::close(std::exchange(_out, -1));
}

}  // namespace OVNetwork

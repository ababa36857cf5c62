#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

#include "device/Http.h"

namespace OVNetwork {

// A file on its way here. What has come lies beside it under another name, together with the mark by which
// the server knows this version. So a broken download goes on where it broke off, also after a restart, and
// nobody ever meets half a file.
//
// Begin belongs to whoever sends the request; the rest follows the answer, on whatever thread it comes.
class ResumableFile {
 public:
  // One that gets longer than `longest` is not what was promised, and ends; 0: it may have any length.
  explicit ResumableFile(std::filesystem::path file, int64_t longest = 0);
  ~ResumableFile() { Close(); }
  ResumableFile(const ResumableFile&) = delete;

  static constexpr int64_t Probe = -1;  // two bytes will do: is the file that we have still the newest?
  // The first byte to ask for.
  int64_t Begin();
  // Throws when the disk refuses them, and when the file must be asked for again.
  void Take(const engine::HttpResponse& response, std::string_view bytes);
  // Once all have come the file takes its place. Throws when it isn't whole.
  void End(const engine::HttpResponse& response);
  // The server has another file now, or another part of it than we asked for: Begin again.
  bool MustAskAgain() const { return _mustAskAgain; }

  const std::filesystem::path& Path() const { return _file; }
  std::filesystem::path Part() const;  // what has come so far
  std::filesystem::path Tag() const;
  void Forget() const;  // all of it

 private:
  void Judge(const engine::HttpResponse& response);
  void AskAgain(std::string_view why);
  void Write(std::string_view bytes);
  void StartAnew();
  void WriteTag(std::string_view tag);
  void Drop();
  void Close();

  const std::filesystem::path _file;
  const int64_t _longest;
  std::string _lastTag;
  int64_t _first = 0;
  int _out = -1;  // the open part
  int _restarts = 0;
  bool _isJudged = false, _isCurrent = false, _mustAskAgain = false, _wasUnsatisfiable = false;
};

}  // namespace OVNetwork
